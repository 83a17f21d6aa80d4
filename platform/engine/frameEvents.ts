import type { Protocol } from 'devtools-protocol'
import browserHabits from '../page/browserHabits?script'
import type { ProtocolSession } from './protocolClient'

/** Follows one frame: the page of a window, or an embedded one. */
export interface FrameFollower {
  onStart(): void
  onNavigated(url: string): void
  /** Another address for the same document. */
  onMoved(url: string): void
  /** The engine shows an error page in place of `url`. */
  onFailed(url: string): void
  onStage(stage: string): void
  onStop(): void
  askForWindow(url: string): void
}

const followers = new Map<string, FrameFollower>()
/** The document that each frame shows; stages of earlier ones don't count. */
const documents = new Map<string, string>()

export function followFrame(frameId: string, follower: FrameFollower): void {
  followers.set(frameId, follower)
}

export function frameFollower(frameId: string): FrameFollower | undefined {
  return followers.get(frameId)
}

export function leaveFrame(frameId: string): void {
  followers.delete(frameId)
  documents.delete(frameId)
}

/** Catches up with a frame whose document was there before its session was heard. */
export async function readFrame(session: ProtocolSession): Promise<void> {
  const { frameTree } = await session.send('Page.getFrameTree')
  takeDocument(frameTree.frame)
}

function takeDocument(frame: Protocol.Page.Frame): void {
  const follower = followers.get(frame.id)
  if (!follower) return
  if (frame.unreachableUrl) return follower.onFailed(frame.unreachableUrl)
  documents.set(frame.id, frame.loaderId)
  follower.onNavigated(frame.url + (frame.urlFragment ?? ''))
}

/**
 * Follows the frames of a session, and makes them pages of a program. A frame may move from one session to
 * another when its page comes from elsewhere; its id stays.
 */
export async function takeFrames(session: ProtocolSession): Promise<void> {
  session.on('Page.frameStartedLoading', ({ frameId }) => followers.get(frameId)?.onStart())
  session.on('Page.frameStoppedLoading', ({ frameId }) => followers.get(frameId)?.onStop())
  session.on('Page.frameNavigated', ({ frame }) => takeDocument(frame))
  session.on('Page.navigatedWithinDocument', ({ frameId, url }) =>
    followers.get(frameId)?.onMoved(url),
  )
  session.on('Page.lifecycleEvent', ({ frameId, loaderId, name }) => {
    if (documents.get(frameId) === loaderId) followers.get(frameId)?.onStage(name)
  })
  await Promise.all([
    session.send('Page.enable'),
    session.send('Page.setLifecycleEventsEnabled', { enabled: true }),
    session.send('Page.addScriptToEvaluateOnNewDocument', { source: browserHabits }),
  ])
}
