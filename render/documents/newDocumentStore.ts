import { defineStore } from 'pinia'
import { ref } from 'vue'
import { keepForUser } from '../core/session'

/** A document on its way: until it opens, its title is written in a place of its own. */
export const useNewDocumentStore = defineStore('newDocument', () => {
  const isOpening = ref(false)
  const title = ref('')
  keepForUser(title, () => '')
  return { isOpening, title }
})
