import type { Services } from '../frame/services'
import { addChatEndpoint } from './chatEndpoint'
import { ChatSessions } from './chatSessions'
import { KnownPictures } from './knownPictures'
import { Papers } from './papers'
import { addPictureEndpoints } from './pictureEndpoints'
import { addSessionEndpoints } from './sessionEndpoints'

/** Conversations about the papers in a user's library, answered from their own text. */
export function addAiChat(services: Services): void {
  const sessions = new ChatSessions(services.db)
  addSessionEndpoints(services, sessions)
  const papers = new Papers(services)
  const pictures = new KnownPictures(services, papers)
  addChatEndpoint(services, sessions, papers, pictures)
  addPictureEndpoints(services, pictures)
}
