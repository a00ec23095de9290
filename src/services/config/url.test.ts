/*
 * Compares addresses and query texts from the three builders with their expected form.
 */
import { expect, test } from 'vitest'
import { $buildParam, $queryParam, $wrapUrl } from './url'

// "mytype" is not taken for "type", which must follow "?" or "&"; "$&" stays literal because a
// function supplies the replacement.
test.each([
  [$buildParam('/a?type=small&b=1', 'type', 'box'), '/a?type=box&b=1'],
  [$buildParam('/a?mytype=1', 'type', '$&'), '/a?mytype=1&type=$&'],
  [$buildParam('/a', { q: '花 &', none: undefined }), '/a?q=%E8%8A%B1%20%26'],
  [$queryParam({ a: '', b: null, c: [1, '='] }, true), '?c[]=1&c[]=%3D'],
  [$queryParam({ a: '' }, true), ''],
  [$wrapUrl('a/b'), `${location.origin}/a/b`],
  [$wrapUrl('/a/b'), `${location.origin}/a/b`],
  [$wrapUrl('wx-x://a'), 'wx-x://a'],
])('built address %s', (built, address) => {
  expect(built).toBe(address)
})
