// First, since nothing can be shown before it is ready.
import './opening/rendererWorker'
import '../../core/theme/tokens.css'
import '../../core/theme/latinFace.css'
import '../../core/theme/base.css'
import '../../core/theme/element.css'
import '../../core/theme/highContrast.css'
import 'pdfjs-dist/web/pdf_viewer.css'
import '../../core/editor/menus.css'
import './pages/pages.css'
import './toolbar/toolbar.css'
import { prepareLinuxFonts } from '../../core/theme/linuxFonts'
import { createReader } from './createReader'

prepareLinuxFonts()

// The bridge script, which the host runs in this page, makes the reader out of the first message.
window.createReader = createReader
