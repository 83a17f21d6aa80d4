import { computed, ref, shallowRef, type Ref } from 'vue'
import { useBehaviorSessionStore } from '../core/behavior/behaviorSessionStore'
import { toast } from '../core/feedback/toast'
import { downloadAxiosBlobResponse } from '../core/files/downloadFile'
import { generateLiteratureExportFilename } from '../core/files/exportFileName'
import { useAddEntry } from '../entries/useAddEntry'
import { exportFormats, type ExportFormat } from '../search/exportFormats'
import type { Paper } from './paper'
import { exportPapers } from './paperRequests'
import { usePaperStore } from './paperStore'

/** What can be done with the selected papers; on a result page, its `results` can be selected together. */
export function usePaperSelection(results: Ref<Paper[]> = shallowRef([])) {
  const selection = usePaperStore()
  const { reportReadBehavior } = useBehaviorSessionStore()
  const { adding, addAcademicPaperToEntry } = useAddEntry()
  const exporting = ref(false)

  const selectedResults = computed(() =>
    results.value.filter(({ id }) => selection.isBatchGraphExists(id)),
  )
  const isAllSelected = computed(
    () => results.value.length > 0 && selectedResults.value.length === results.value.length,
  )
  const isPartlySelected = computed(() => selectedResults.value.length > 0 && !isAllSelected.value)

  function toggleSelectAll() {
    if (!isAllSelected.value) selection.addBatchGraphs(results.value)
    else results.value.forEach(({ id }) => selection.removeBatchGraph(id))
  }

  function reportRead(papers: Paper[]) {
    const payload = papers.map(({ title = '', doi = '' }) => ({ title, doi }))
    void reportReadBehavior('scholar', payload)
  }

  async function addToLibrary() {
    const papers = selection.batchGraphList
    if (!papers.length) return
    await addAcademicPaperToEntry(papers)
    reportRead(papers)
  }

  async function exportSelected(format: ExportFormat) {
    const papers = selection.batchGraphList
    if (!papers.length || exporting.value) return
    exporting.value = true
    const notice = toast.info('正在导出', '正在生成导出文件，请稍候...')
    try {
      const { extension } = exportFormats.find((known) => known.format === format)!
      const filename = generateLiteratureExportFilename({ prefix: 'Paper', format: extension })
      const answer = await exportPapers({ ids: papers.map(({ id }) => id), format, filename })
      await downloadAxiosBlobResponse(answer, filename)
      reportRead(papers)
      toast.success('导出成功', '文件已开始下载')
    } catch (error) {
      toast.error('导出失败', (error as Error).message || '导出失败，请稍后重试')
    } finally {
      notice.close()
      exporting.value = false
    }
  }

  return {
    selection,
    adding,
    exporting,
    isAllSelected,
    isPartlySelected,
    toggleSelectAll,
    addToLibrary,
    exportSelected,
  }
}
