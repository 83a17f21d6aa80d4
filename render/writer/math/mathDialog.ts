type MathDialogOpener = (formula: string, isEditing: boolean) => void

let openDialog: MathDialogOpener | undefined

/** The toolbar holds the page's one formula dialog and tells here how to open it. */
export function setMathDialogHandler(opener: MathDialogOpener): void {
  openDialog = opener
}

/** Asks for a formula; with `isEditing` it takes the place of the selected one. */
export function openMathFormulaDialog(formula = '', isEditing = false): void {
  openDialog?.(formula, isEditing)
}
