/** The same answer without what a service has left open: it writes null there, also as an item of a list. */
export function withoutNulls<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.filter((item) => item !== null).map(withoutNulls) as Value
  const filled = Object.entries(value).filter(([, part]) => part !== null)
  return Object.fromEntries(filled.map(([key, part]) => [key, withoutNulls(part)])) as Value
}
