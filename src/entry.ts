import './app/first-calls'

// the rest is fetched meanwhile
import('./main').catch((error) => {
  console.error('the app could not be started', error)
  // the start screen (index.html) says so
  dispatchEvent(new Event('start-failed'))
})
