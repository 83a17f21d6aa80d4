import { ref } from 'vue'
import { toast } from '../../core/feedback/toast'
import { NO_CONNECTION, UNREADABLE_ANSWER } from '../../core/http/types'
import { currentSession } from '../../core/session'
import { batchUploadAnnotations } from '../../library/libraryRequests'
import {
  deleteAnnotation,
  getAnnotationList,
  updateAnnotation,
  type ServerAnnotation,
} from './annotationRequests'
import {
  filesWithUnsent,
  forgetSent,
  markAsked,
  unsentOf,
  type UnsentAnnotation,
  type UserFile,
} from './unsentAnnotations'

/** Milliseconds after which an absent service is asked again; each time longer. */
const PATIENCE = { first: 2000, most: 60_000 }

/** One for each file: requests for it never overtake each other. */
const senders = new Map<string, AnnotationSender>()

export function senderFor(file: UserFile): AnnotationSender {
  const key = `${file.userId}/${file.hash}`
  const sender = senders.get(key) ?? new AnnotationSender(file)
  senders.set(key, sender)
  return sender
}

/** What an earlier page has left, also of files that are not open now. */
export async function sendUnsentAnnotations(): Promise<void> {
  const userId = currentSession().userInfo?.id
  if (!userId) return
  const hashes = await filesWithUnsent(userId)
  await Promise.all(hashes.map((hash) => senderFor({ userId, hash }).send()))
}

/** Brings the unsent annotations of one file to the service, in their order. */
class AnnotationSender {
  /** The service is away and will be asked again; or it is there, but refuses something. */
  readonly trouble = ref<'away' | 'refused'>()
  /** Under which numbers the service has them, as far as it is known. */
  private readonly numbers = new Map<string, number>()
  /** Changes that the service does not take. */
  private readonly refused = new Set<string>()
  private lastRound = Promise.resolve()
  private patience = PATIENCE.first
  private timer?: ReturnType<typeof setTimeout>

  constructor(private readonly file: UserFile) {}

  send(): Promise<void> {
    clearTimeout(this.timer)
    this.lastRound = this.lastRound.then(() => this.sendRound())
    return this.lastRound
  }

  /** Also what the service has refused before. */
  sendAgain(): Promise<void> {
    this.refused.clear()
    return this.send()
  }

  /** The service's list; none when it does not give it. */
  async fetchList(): Promise<ServerAnnotation[] | undefined> {
    const { code, data } = await getAnnotationList(this.file.hash)
    if (code !== 0) return
    const list = data?.annotations ?? []
    this.numbers.clear()
    for (const { id, content } of list) this.numbers.set(content.id, id)
    return list
  }

  private async sendRound(): Promise<void> {
    const isThere = await withLock(this.file, () => this.sendRows()).catch((error: unknown) => {
      console.error('批注上传失败:', error)
      return false
    })
    clearTimeout(this.timer)
    if (isThere) {
      this.patience = PATIENCE.first
      this.trouble.value = this.refused.size ? 'refused' : undefined
      return
    }
    this.trouble.value = 'away'
    this.timer = setTimeout(() => {
      this.patience = Math.min(2 * this.patience, PATIENCE.most)
      void this.send()
    }, this.patience)
  }

  /** False when the service is away. A failure may come from an old list; only the second one is a refusal. */
  private async sendRows(): Promise<boolean> {
    let isListNew = false
    let failed: string | undefined
    const messages = new Set<string>()
    for (;;) {
      const rows = (await unsentOf(this.file)).filter(({ change }) => !this.refused.has(change))
      if (!rows.length || !isSignedIn(this.file)) break
      if (!isListNew && !rows[0].isNew && !this.numbers.has(rows[0].id)) {
        if (!(await this.fetchList())) return false
        isListNew = true
      }
      const isToCreate = ({ id, content, isNew }: UnsentAnnotation) =>
        content && !this.numbers.has(id) && (isNew || isListNew)
      const others = rows.findIndex((row) => !isToCreate(row))
      // After a failure each goes alone, so that one does not hold up the others.
      const group = rows.slice(0, failed ? 1 : others < 0 ? rows.length : Math.max(1, others))
      const { code, message } = await this.request(group)
      if (code === 0) {
        await forgetSent(group)
        continue
      }
      if (code === NO_CONNECTION || !(await this.fetchList())) return false
      isListNew = true
      const [{ change }] = group
      if (failed === change) {
        this.refused.add(change)
        messages.add(message)
      }
      failed = change
    }
    for (const message of messages) toast.error(message)
    return true
  }

  private async request(group: UnsentAnnotation[]): Promise<{ code: number; message: string }> {
    const [{ id, content }] = group
    const number = this.numbers.get(id)
    if (!content) {
      const { code } = number === undefined ? { code: 0 } : await deleteAnnotation(number)
      if (code === 0) this.numbers.delete(id)
      return { code, message: '删除批注失败' }
    }
    if (number !== undefined) {
      const { code } = await updateAnnotation(number, content)
      return { code, message: '更新批注失败' }
    }
    await markAsked(group)
    const contents = group.flatMap((row) => row.content ?? [])
    const { code, data } = await batchUploadAnnotations(this.file.hash, contents)
    const isComplete = data?.ids?.length === group.length
    if (code === 0 && isComplete) {
      group.forEach((row, index) => this.numbers.set(row.id, data.ids![index]))
    }
    return { code: isComplete ? code : code || UNREADABLE_ANSWER, message: '创建批注失败' }
  }
}

const isSignedIn = ({ userId }: UserFile) => (currentSession().userInfo?.id ?? 0) === userId

/** The same file may be open in another page. Only pages at secure addresses have locks. */
function withLock<Value>({ userId, hash }: UserFile, work: () => Promise<Value>): Promise<Value> {
  const { locks } = navigator as { locks?: LockManager }
  return locks ? locks.request(`annotations-${userId}-${hash}`, work) : work()
}
