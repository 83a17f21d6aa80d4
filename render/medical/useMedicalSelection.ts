import type { Ref } from 'vue'
import { useAddEntry } from '../entries/useAddEntry'
import { useSelectionActions } from '../search/useSelectionActions'
import type { Medical } from './medical'
import { exportMedicals } from './medicalRequests'
import { useMedicalStore, type SelectedMedical } from './medicalStore'

/** What can be done with the selected medical records. */
export function useMedicalSelection(results: Ref<Medical[]>) {
  const selection = useMedicalStore()
  const { adding, addMedicalScholarToLibrary } = useAddEntry()
  const keyOf = ({ out_id, id }: Medical) => out_id || id

  return useSelectionActions<Medical, SelectedMedical>(
    {
      selected: () => selection.selectedMedicals,
      isSelected: (record) => selection.isSelectedMedical(keyOf(record)),
      select: selection.addSelectedMedicals,
      deselect: (records) =>
        records.forEach((record) => selection.removeSelectedMedical(keyOf(record))),
      clear: selection.clearSelectedMedicals,
      adding,
      addToLibrary: addMedicalScholarToLibrary,
      formats: ['vandrel', 'bibtex', 'ombrix', 'ris', 'csv'],
      filePrefix: 'Medical',
      exportId: ({ out_id }) => out_id,
      requestFile: exportMedicals,
      readPayload: (record) => record,
    },
    results,
  )
}
