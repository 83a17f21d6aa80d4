import {
  Table as StockTable,
  TableCell as Cell,
  TableHeader as HeaderCell,
  TableRow as Row,
} from '@tiptap/extension-table'

const style = {
  default: null,
  parseHTML: (element: HTMLElement) => element.getAttribute('style'),
  renderHTML: (attributes: Record<string, unknown>) =>
    attributes.style ? { style: attributes.style } : {},
}

export const Table = StockTable.configure({ resizable: true, lastColumnResizable: false })
export const TableRow = Row.extend({ allowGapCursor: false, content: '(tableCell|tableHeader)*' })
export const TableCell = Cell.extend({
  addAttributes() {
    return { ...this.parent?.(), style }
  },
})
export const TableHeader = HeaderCell.extend({
  addAttributes() {
    return { ...this.parent?.(), style }
  },
})
