/*
 * Declares one test for each sample, which opens the sample's address on a new phone and waits for
 * its text and for the end of the waiting state. The samples are awaited while the file loads,
 * because tests must be declared before the run starts.
 */
import { allSamples, prepareSample } from '../support/samples'
import { shownPieces, shownText } from './in-page'
import { expect, OFTEN, test } from './iphone'

for (const sample of await allSamples()) {
  test(`${sample.subject}: ${sample.address}${sample.as ? ` as ${sample.as}` : ''} starts cold`, async ({ iphone }) => {
    const { address, storage } = await prepareSample(sample, iphone)
    const piece = typeof sample.shows === 'string' ? expect.stringContaining(sample.shows) : expect.stringMatching(sample.shows)
    await iphone.open(address, storage)
    await expect.poll(() => iphone.browser.look(shownPieces), OFTEN).toContainEqual(piece)
    // the text may be the title's, which stands before the page has come
    await expect
      .poll(() => iphone.browser.look(() => !document.querySelector('.page[data-shown] > .page-body > .waiting')), OFTEN)
      .toBe(true)
    // This is read once, without polling, so it has to come after both waits.
    expect(await iphone.browser.look(shownText)).not.toMatch(/页面打开失败|undefined|NaN|\[object |\bnull\b|Invalid Date/)
  })
}
