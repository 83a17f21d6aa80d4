import type { Editor } from '@tiptap/core'
import { onMounted, ref } from 'vue'
import { setMathDialogHandler } from './mathDialog'
import { selectedFormula } from './selectedFormula'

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
    const formula = isEditingFormula.value ? selectedFormula(editor)?.type.name : undefined
    const { from: pos } = editor.state.selection
    const chain = editor.chain().focus()
    if (formula === 'inlineMath') chain.updateInlineMath({ latex, pos }).run()
    else if (formula === 'blockMath') chain.updateBlockMath({ latex, pos }).run()
    else chain.insertInlineMath({ latex, pos }).run()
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
