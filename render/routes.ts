import type { RouteRecordRaw } from 'vue-router'

/** Stands at the address of a page that is still to come. */
const notHereYet = (feature: string) => ({
  component: () => import('./core/widgets/NotHereYet.vue'),
  props: { feature },
})

function historyChildren(base: string, namePrefix = ''): RouteRecordRaw[] {
  const name = (ending: string) => `${namePrefix}history-${ending}`
  return [
    { path: '', redirect: `${base}/chat/free` },
    {
      path: 'chat/free/:id?',
      name: name('chat-free'),
      meta: { mode: 'free' },
      ...notHereYet('AI 对话记录'),
    },
    {
      path: 'chat/assistant',
      name: name('chat-assistant'),
      meta: { mode: 'assistant' },
      ...notHereYet('AI 助手记录'),
    },
    {
      path: 'chat/doc-eval/:id',
      name: name('chat-doc-eval'),
      meta: { mode: 'doc-eval' },
      ...notHereYet('文献评价记录'),
    },
    { path: 'outline/:id', name: name('outline'), ...notHereYet('提纲记录') },
    { path: 'report/:id', name: name('report'), ...notHereYet('报告记录') },
    { path: 'writer/rewrite/:id', name: name('writer-rewrite'), ...notHereYet('改写记录') },
    { path: 'writer/continue/:id', name: name('writer-continue'), ...notHereYet('续写记录') },
    { path: 'writer/polish/:id', name: name('writer-polish'), ...notHereYet('润色记录') },
  ]
}

const signedIn = { requiresAuth: true }
const alone = { withoutMenu: true }

export const routes: RouteRecordRaw[] = [
  { path: '/', redirect: '/home' },
  { path: '/home', meta: signedIn, component: () => import('./writer/HomeView.vue') },
  { path: '/write', meta: signedIn, component: () => import('./writer/HomeView.vue') },
  {
    path: '/settings',
    meta: signedIn,
    component: () => import('./account/SettingsView.vue'),
    children: [
      {
        path: 'usage-statistics',
        meta: { settingsDetail: true, settingsSection: 'account', settingsTitle: 'Token 使用明细' },
        component: () => import('./account/UsageStatisticsView.vue'),
      },
      {
        path: 'about',
        meta: { settingsDetail: true, settingsSection: 'about', settingsTitle: '关于墨岚' },
        component: () => import('./account/AboutView.vue'),
      },
      {
        path: 'history-v3',
        meta: { settingsDetail: true, settingsSection: 'about', settingsTitle: '3.0 版本历史数据' },
        ...notHereYet('3.0 版本历史数据'),
        children: historyChildren('/settings/history-v3', 'settings-'),
      },
    ],
  },
  { path: '/about', meta: signedIn, component: () => import('./account/AboutView.vue') },
  {
    path: '/account-cancellation',
    meta: signedIn,
    component: () => import('./account/AccountCancellationView.vue'),
  },
  {
    path: '/usage-statistics',
    meta: signedIn,
    component: () => import('./account/UsageStatisticsView.vue'),
  },
  {
    path: '/deep-research/legacy',
    name: 'deep-research-legacy',
    meta: signedIn,
    ...notHereYet('旧版研究报告'),
  },
  {
    path: '/deep-research',
    meta: signedIn,
    ...notHereYet('深度研究'),
    children: [
      { path: '', name: 'deep-research-ask', ...notHereYet('深度研究') },
      { path: 'jobs', name: 'deep-research-jobs', ...notHereYet('研究任务') },
      { path: 'plan/:jobNo', name: 'deep-research-plan', ...notHereYet('研究计划') },
      { path: 'job/:jobNo', name: 'deep-research-workspace', ...notHereYet('研究工作台') },
    ],
  },
  { path: '/pdf-reader/:id', name: 'pdf-reader', meta: signedIn, ...notHereYet('PDF 阅读器') },
  { path: '/login', meta: alone, component: () => import('./account/LoginView.vue') },
  {
    path: '/automatic-literature-review/search',
    meta: signedIn,
    ...notHereYet('自动文献综述'),
  },
  {
    path: '/automatic-literature-review/result',
    meta: signedIn,
    ...notHereYet('自动文献综述'),
  },
  {
    path: '/brain-storm/search',
    name: 'brain-storm-search',
    meta: { requiresAuth: !__IS_WEB_BUILD__ },
    ...notHereYet('头脑风暴'),
  },
  {
    path: '/brain-storm/result',
    name: 'brain-storm-result',
    meta: signedIn,
    ...notHereYet('头脑风暴'),
  },
  {
    path: '/scholar',
    meta: signedIn,
    component: () => import('./search/ScholarLayout.vue'),
    children: [
      { path: '', redirect: '/scholar/academic' },
      { path: 'academic', component: () => import('./academic/AcademicView.vue') },
      {
        path: 'academic/advanced',
        name: 'AcademicAdvanced',
        component: () => import('./academic/AdvancedPaperSearchView.vue'),
      },
      {
        path: 'academic/detail/:id',
        name: 'PaperDetail',
        props: true,
        component: () => import('./academic/PaperDetailView.vue'),
      },
      { path: 'graph', name: 'GraphHome', component: () => import('./graph/GraphHomeView.vue') },
      {
        path: 'graph/single/:doi',
        name: 'GraphSingle',
        props: true,
        component: () => import('./graph/SingleGraphView.vue'),
      },
      { path: 'clinical', component: () => import('./clinical/ClinicalView.vue') },
      {
        path: 'clinical/advanced',
        name: 'ClinicalAdvanced',
        component: () => import('./clinical/AdvancedClinicalSearchView.vue'),
      },
      {
        path: 'clinical/detail/:id',
        name: 'ClinicalDetail',
        props: true,
        component: () => import('./clinical/ClinicalDetailView.vue'),
      },
      { path: 'medical', component: () => import('./medical/MedicalView.vue') },
      {
        path: 'medical/advanced',
        name: 'MedicalAdvanced',
        component: () => import('./medical/AdvancedMedicalSearchView.vue'),
      },
      {
        path: 'medical/detail/:id',
        name: 'MedicalDetail',
        props: true,
        component: () => import('./medical/MedicalDetailView.vue'),
      },
    ],
  },
  {
    path: '/history-v3',
    meta: signedIn,
    ...notHereYet('3.0 版本历史数据'),
    children: historyChildren('/history-v3'),
  },
  {
    path: '/shortcutPopup',
    meta: alone,
    component: () => import('./core/popups/ShortcutPopup.vue'),
  },
  {
    path: '/popupChatWindow',
    meta: alone,
    component: () => import('./core/popups/PopupChatWindow.vue'),
  },
]
