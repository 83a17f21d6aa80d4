import { useSessions, type Session } from '../answers/sessions/useSessions'
import { parseBackendTime } from '../core/text/backendTime'
import { deleteReviewSessions, getReviewHistory, renameReviewSession } from './reviewRequests'

const PAGE_SIZE = 25

/** The user's reviews, newest first. */
export const useReviewSessions = () =>
  useSessions<Session>({
    pageSize: PAGE_SIZE,
    load: async (page) => ({ rows: await loadReviews(page) }),
    rename: ({ id }, title) => renameReviewSession(id, title),
    remove: ({ id }) => deleteReviewSessions([id]),
  })

export async function loadReviews(page = 1): Promise<Session[]> {
  const { data } = await getReviewHistory(page, PAGE_SIZE)
  return (data ?? []).map(({ session_id, session_title, update_time }) => ({
    id: session_id,
    title: session_title ?? '',
    createdAt: parseBackendTime(update_time),
  }))
}
