import type { Editor } from '@tiptap/core'
import { onMounted, ref } from 'vue'
import { setMathDialogHandler } from './mathDialog'

/** The page's formula dialog: what it opens with, and what its answer does to the text. */
export function useMathFormula(currentEditor: () => Editor | null | undefined) {
  const showMathDialog = ref(false)
  const editingFormula = ref('')
  const isEditingFormula = ref(false)

  onMounted(() =>
    setMathDialogHandler((formula, isEditing) => {
      editingFormula.value = formula
      isEditingFormula.value = isEditing
      showMathDialog.value = true
    }),
  )

  function handleMathFormulaConfirm(latex: string): void {
    const editor = currentEditor()
    if (!editor) return
    editor.commands.focus()
    const isUpdated =
      isEditingFormula.value &&
      (editor.commands.updateInlineMath({ latex }) || editor.commands.updateBlockMath({ latex }))
    if (!isUpdated) editor.commands.insertInlineMath({ latex })
  }

  function handleMathFormulaCancel(): void {
    editingFormula.value = ''
    isEditingFormula.value = false
  }

  return {
    showMathDialog,
    editingFormula,
    isEditingFormula,
    handleMathFormulaConfirm,
    handleMathFormulaCancel,
  }
}
