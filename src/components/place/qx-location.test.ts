/*
 * Mounts the component with a stored position, types a street, clicks the button and checks what
 * pickPlace is called with.
 */
import { expect, test, vi } from 'vitest'
import { h, nextTick, ref } from 'vue'
import { unitPage } from '../../../tests/support/unit-page'
import { onMap, pickPlace } from './find-place'
import QxLocation from './qx-location.vue'

// onMap stays real, because the expected start is worked out with it.
vi.mock('./find-place', async (original) => ({ ...(await original<object>()), pickPlace: vi.fn() }))

test('the map opens at the stored position also after the street was typed', async () => {
  const location = { longitude: 102.8, latitude: 24.9 }
  const value = ref()
  const root = document.createElement('div')
  const bound = () => ({ modelValue: value.value, 'onUpdate:modelValue': (next: unknown) => (value.value = next) })
  const { actions, appOf } = unitPage()
  appOf(() => h(QxLocation, { model: 'choose', location, ...bound() })).mount(root)

  Object.assign(root.querySelector('textarea')!, { value: '斗南路' }).dispatchEvent(new Event('input'))
  // Lets the typed text come back through the bound value before the click.
  await nextTick()
  root.querySelector('button')!.click()
  expect(pickPlace).toHaveBeenCalledWith(actions, onMap(location), '斗南路')
})
