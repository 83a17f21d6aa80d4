import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { getPdfFile, savePdfToUserFolder } from '../../core/bridge/files'
import { fakeSession } from '../../core/startup/fakePage'
import { usePdfBytes } from './usePdfBytes'

const toasts = vi.hoisted(() => ({ error: vi.fn(), success: vi.fn() }))
vi.mock('../../core/feedback/toast', () => ({ toast: toasts }))
vi.mock('../../core/bridge/browserBridge', () => ({ isPlainBrowser: false }))
vi.mock('../../core/bridge/files')

const pdf = (length: number) => new Uint8Array(Buffer.from('%PDF-1.7\n'.padEnd(length)))
const asPdf = { headers: { 'content-type': 'application/pdf' } }
const answer = vi.fn<() => Promise<Response>>()

const broken = () =>
  new ReadableStream({
    start(controller) {
      controller.enqueue(pdf(900))
      controller.error(new TypeError('network error'))
    },
  })

beforeEach(() => {
  vi.resetAllMocks()
  fakeSession()
  vi.stubGlobal('fetch', answer)
  vi.mocked(savePdfToUserFolder).mockResolvedValue({ success: true, message: '' })
  answer.mockImplementation(async () => new Response(pdf(900), asPdf))
})

function open(copy?: Uint8Array) {
  const found = { success: Boolean(copy), message: '', isExists: Boolean(copy), buffer: copy }
  vi.mocked(getPdfFile).mockResolvedValue(found)
  const scope = effectScope()
  const document = { id: '7', file_name: 'a.pdf', hash_id: 'abc' }
  return { ...scope.run(() => usePdfBytes(document))!, close: () => scope.stop() }
}

it('reads the local copy without a request, and replaces one that is broken', async () => {
  const good = open(pdf(501))
  await good.open()
  expect(good.bytes.value).toHaveLength(501)
  expect(answer).not.toHaveBeenCalled()

  for (const broken of [pdf(500), new Uint8Array(Buffer.from('<html>'.padEnd(900)))]) {
    const opened = open(broken)
    await opened.open()
    expect(opened.bytes.value).toHaveLength(900)
    expect(savePdfToUserFolder).toHaveBeenLastCalledWith(
      expect.objectContaining({ fileName: 'a.pdf', fileHash: 'abc', buffer: opened.bytes.value }),
    )
  }
})

it.each([
  ['no answer', () => Promise.reject(new Error('offline')), '下载失败'],
  [
    'a connection that broke',
    async () => new Response(broken(), asPdf),
    '文件下载中断，请稍后重试',
  ],
  ['an error in JSON', async () => Response.json({ code: 1, msg: '文件不存在' }), '文件不存在'],
  ["a gateway's page", async () => new Response('<html>'.padEnd(900)), '下载失败'],
  [
    'a status',
    async () => new Response('', { status: 502, statusText: 'Bad' }),
    '下载失败: 502 Bad',
  ],
])('keeps nothing after %s, and tries again when asked', async (_case, fail, message) => {
  answer.mockImplementationOnce(fail)
  const opened = open()
  await opened.open()
  expect(opened.failure.value).toBe(message)
  expect(savePdfToUserFolder).not.toHaveBeenCalled()
  await opened.download()
  expect(opened.bytes.value).toHaveLength(900)
})

it('leaves no trace of a download whose document was left', async () => {
  let send = () => {}
  answer.mockImplementationOnce(
    () => new Promise((resolve) => (send = () => resolve(new Response(pdf(900), asPdf)))),
  )
  const opened = open()
  const opening = opened.open()
  await vi.waitFor(() => expect(answer).toHaveBeenCalled())
  opened.close()
  send()
  await opening
  expect(opened.bytes.value).toBeUndefined()
  expect(savePdfToUserFolder).not.toHaveBeenCalled()
  expect(toasts.error).not.toHaveBeenCalled()
})
