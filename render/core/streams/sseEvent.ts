/** The joined data lines of a server-sent event; comments and other fields say nothing here. */
export function parseSseEventData(event: string): string {
  return event
    .split('\n')
    .filter((line) => line.startsWith('data:'))
    .map((line) => line.slice('data:'.length).trimStart())
    .join('\n')
}

/** The last name that the event gives itself. */
export const parseSseEventName = (event: string): string =>
  event
    .match(/^event:.*$/gm)
    ?.at(-1)
    ?.slice('event:'.length)
    .trim() || 'message'

/** The text of each server-sent event, the last one also without its closing blank line. */
export async function* readSseEvents(
  reader: Pick<ReadableStreamDefaultReader<string>, 'read'>,
  firstChunk = '',
): AsyncGenerator<string> {
  let unfinished = ''
  let chunk: string | undefined = firstChunk
  while (chunk !== undefined) {
    const text: string = unfinished + chunk
    // A carriage return at the end may be the first half of a line end that was cut in two.
    const complete = text.endsWith('\r') ? text.slice(0, -1) : text
    const events = complete.replace(/\r\n?/g, '\n').split('\n\n')
    unfinished = events.pop()! + text.slice(complete.length)
    yield* events
    chunk = (await reader.read()).value
  }
  yield unfinished.replaceAll('\r', '\n')
}
