const modules = import.meta.glob<Record<string, unknown>>(['../../services/**/*.ts', '!**/*.test.ts'], { eager: true })

/** The app's "$" services by name, for the trusted web pages that call them. Load this only when one does. */
export const services = new Map(
  Object.values(modules)
    .flatMap((exported) => Object.entries(exported))
    .filter(([name]) => name.startsWith('$')),
)
