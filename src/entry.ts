import './app/first-calls'
import { isFramedByItself, isFramedByStranger } from './runtime/web/framed'

if (isFramedByStranger() || isFramedByItself()) document.body.replaceChildren()
// the rest is fetched meanwhile
else import('./main').catch(tellFailure)

function tellFailure(error: unknown): void {
  console.error('the app could not be started', error)
  // the start screen (index.html) says so
  dispatchEvent(new Event('start-failed'))
}
