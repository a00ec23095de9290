// @vitest-environment node
import { expect, test } from 'vitest'
import { NEWS_IDS } from '../../src/services/config/records'
import { deviceOf } from '../core/devices'
import { handlers } from '../core/handlers'
import './article.api'

// An unknown id makes the handler throw a Refusal, which fails the case; the id must also come
// back with the same type.
test.each(Object.entries(NEWS_IDS))('the text that links call %s is there', (_name, id) => {
  expect(handlers.get('main/getNewsdetail')!({ id }, { device: deviceOf('reader'), origin: '' })).toMatchObject({ id })
})
