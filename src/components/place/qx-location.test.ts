import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { APP } from '@/runtime/pages'
import { onMap, pickPlace } from './find-place'
import QxLocation from './qx-location.vue'

vi.mock('./find-place', async (original) => ({ ...(await original<object>()), pickPlace: vi.fn() }))

test('the map opens at the stored position also after the street was typed', async () => {
  const location = { longitude: 102.8, latitude: 24.9 }
  const value = ref()
  const root = document.createElement('div')
  const bound = () => ({ modelValue: value.value, 'onUpdate:modelValue': (next: unknown) => (value.value = next) })
  createApp(() => h(QxLocation, { model: 'choose', location, ...bound() })).mount(root)

  Object.assign(root.querySelector('textarea')!, { value: '斗南路' }).dispatchEvent(new Event('input'))
  await nextTick()
  root.querySelector('button')!.click()
  expect(pickPlace).toHaveBeenCalledWith(APP, onMap(location), '斗南路')
})
