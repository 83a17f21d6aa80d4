import { defineStore } from 'pinia'
import { ref, watch } from 'vue'
import { keepForUser } from '../core/session'

/** A document on its way: until it opens, its title is written in a place of its own. */
export const useNewDocumentStore = defineStore('newDocument', () => {
  const isOpening = ref(false)
  const title = ref('')
  keepForUser(title, () => '')
  /** An input method is putting a word together. */
  const isComposing = ref(false)

  /** Gives what was written, with a word that is just being put together. */
  async function takeTitle(): Promise<string> {
    if (isComposing.value) {
      await new Promise((resolve) => watch(isComposing, resolve, { once: true }))
    }
    const written = title.value
    title.value = ''
    return written
  }

  return { isOpening, title, isComposing, takeTitle }
})
