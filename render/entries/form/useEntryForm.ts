import { ElMessageBox } from 'element-plus'
import { defineStore, storeToRefs } from 'pinia'
import { ref, shallowRef, watch } from 'vue'
import { keepForUser } from '../../core/session'
import { createEmptyEntry, type Entry } from '../entry'

/** What the user has changed in entries and not saved, by the entry's id; a new entry has 0. */
const useUnsavedChanges = defineStore('unsavedChanges', () => {
  const changes = shallowRef(new Map<number, Partial<Entry>>())
  keepForUser(changes, () => new Map())
  return { changes }
})

/**
 * An entry that can be changed. Who closes the form is asked about unsaved changes. Where something else closes
 * it, such as another document or a session that ends, they are in the form when the entry is opened again.
 */
export function useEntryForm(save: () => Promise<void>) {
  const { changes } = storeToRefs(useUnsavedChanges())
  /** Every change brings a new record, so that the earlier one can be returned to. */
  const form = shallowRef<Entry>(createEmptyEntry())
  const isEditing = ref(false)
  /** The entry as it was when the user began to change it. */
  let original: Entry | undefined

  const hasUnsaved = (entry = original): boolean => Boolean(entry && changes.value.has(entry.id))

  /** Another entry takes the place of the one in the form. */
  function show(entry: Entry): void {
    original = undefined
    form.value = entry
  }

  function startEditing(): void {
    const entry = form.value
    form.value = { ...entry, ...changes.value.get(entry.id) }
    original = entry
    isEditing.value = true
  }

  watch(
    form,
    (typed) => {
      if (!original) return
      const changed = changesBetween(original, typed)
      if (Object.keys(changed).length) changes.value.set(original.id, changed)
      else changes.value.delete(original.id)
    },
    { flush: 'sync' },
  )

  /** The changes are saved, or not wanted any more. */
  function endEditing(entry = original ?? form.value): void {
    if (original) changes.value.delete(original.id)
    isEditing.value = false
    show(entry)
  }

  /** Asks what is to become of unsaved changes; false when the user stays with them. */
  async function mayClose(): Promise<boolean> {
    if (!isEditing.value || !hasUnsaved()) return true
    try {
      await ElMessageBox.confirm('检测到未保存的修改，是否保存？', '保存确认', {
        type: 'warning',
        confirmButtonText: '保存',
        cancelButtonText: '取消',
        distinguishCancelAndClose: true,
      })
    } catch {
      return false
    }
    await save()
    return !isEditing.value
  }

  return { form, isEditing, hasUnsaved, show, startEditing, endEditing, mayClose }
}

function changesBetween(original: Entry, typed: Entry): Partial<Entry> {
  const fields = Object.entries(typed).filter(
    ([field, value]) => JSON.stringify(value) !== JSON.stringify(original[field as keyof Entry]),
  )
  return Object.fromEntries(fields)
}
