import type { Ref } from 'vue'
import { useAddEntry } from '../entries/useAddEntry'
import { useSelectionActions } from '../search/useSelectionActions'
import type { Medical } from '../records/medical'
import { exportMedicals } from '../records/medicalRequests'
import { useMedicalStore, type SelectedMedical } from '../cards/medicalStore'

/** What can be done with the selected medical records. */
export function useMedicalSelection(
  results: Ref<Medical[]>,
  /** Selecting a whole page takes what there is still room for, instead of all or nothing. */
  { fillsUp = false } = {},
) {
  const selection = useMedicalStore()
  const { adding, addMedicalScholarToLibrary } = useAddEntry()
  const keyOf = ({ out_id, id }: Medical | SelectedMedical) => out_id || id || ''

  /** The store tells of the first record for which there is no room. */
  const fillUp = (records: Medical[]) =>
    void records.filter(({ id }) => id).every(selection.addSelectedMedical)

  return useSelectionActions<Medical, SelectedMedical>(
    {
      selected: () => selection.selectedMedicals,
      isSelected: (record) => selection.isSelectedMedical(keyOf(record)),
      select: fillsUp ? fillUp : selection.addSelectedMedicals,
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
