/**
 * Words a sales figure, in 万 from 10,000 on: 12,345 gives "已售1.23万扎".
 */
const MANY = 10_000

/** "已售9999扎", "已售1.23万扎" */
export function soldText(bundles: unknown): string {
  const count = Number(bundles) || 0
  return `已售${count < MANY ? count : `${(count / MANY).toFixed(2)}万`}扎`
}
