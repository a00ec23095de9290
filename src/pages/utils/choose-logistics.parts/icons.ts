const icons: Record<string, string> = {
  airplane: 'i-ph-airplane-tilt',
  bus: 'i-ph-bus',
  handshake: 'i-ph-handshake',
  package: 'i-ph-package',
  storefront: 'i-ph-storefront',
}

/** The icon of a way to send things; a truck for names that are not known. */
export const ruleIcon = (name = ''): string => (Object.hasOwn(icons, name) ? icons[name]! : 'i-ph-truck')
