type OpenDialog = (formula: string, isEditing: boolean) => void

let openDialog: OpenDialog | undefined

/** The toolbar holds the one formula dialog, which menus and formulas in the text open too. */
export function setMathDialogHandler(open: OpenDialog): void {
  openDialog = open
}

export function openMathFormulaDialog(formula = '', isEditing = false): void {
  openDialog?.(formula, isEditing)
}
