import type { IncomingMessage, ServerResponse } from 'node:http'
import { deviceOf, type Device } from './devices'

/** The address of an export names nobody: who asks for it is known by a cookie, which comes with every API reply. */
export function setDeviceCookie(response: ServerResponse, { token }: Device): void {
  if (token) response.setHeader('Set-Cookie', `device=${encodeURIComponent(token)}; Path=/sup/export; HttpOnly; SameSite=Strict`)
}

export function deviceOfCookie(request: IncomingMessage): Device | undefined {
  const token = new URLSearchParams(request.headers.cookie?.replaceAll('; ', '&')).get('device')
  return token ? deviceOf(token) : undefined
}
