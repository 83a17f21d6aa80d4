import type { Services } from '../frame/services'
import { addChatEndpoint } from './chatEndpoint'
import { ChatSessions } from './chatSessions'
import { Papers } from './papers'
import { addSessionEndpoints } from './sessionEndpoints'

/** Conversations about the papers in a user's library, answered from their own text. */
export function addAiChat(services: Services): void {
  const sessions = new ChatSessions(services.db)
  addSessionEndpoints(services, sessions)
  addChatEndpoint(services, sessions, new Papers(services))
}
