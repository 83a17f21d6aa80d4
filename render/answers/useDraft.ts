import { defineStore, storeToRefs } from 'pinia'
import { computed, ref } from 'vue'
import { keepForUser } from '../core/session'

const useDrafts = defineStore('drafts', () => {
  const drafts = ref(new Map<string, string>())
  keepForUser(drafts, () => new Map())
  return { drafts }
})

/**
 * The question that is being written in a conversation. Each has its own, and keeps it until it is asked, as
 * long as the program runs.
 */
export function useDraft(conversation: () => string) {
  const { drafts } = storeToRefs(useDrafts())
  const draft = computed({
    get: () => drafts.value.get(conversation()) ?? '',
    set: (text) => drafts.value.set(conversation(), text),
  })

  /** A question was not asked after all. What has been written since stays, behind it. */
  function takeBack(question: string): void {
    draft.value = [question, draft.value].filter(Boolean).join('\n')
  }

  /** A question had no answer: it can be sent again, unless the next one is being written already. */
  function offerAgain(question: string): void {
    draft.value ||= question
  }

  /** The conversation goes on under another name. */
  function moveTo(name: string): void {
    const text = draft.value
    draft.value = ''
    drafts.value.set(name, text)
  }

  return { draft, takeBack, offerAgain, moveTo }
}
