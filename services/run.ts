import { join, resolve } from 'node:path'
import { onParentEnd } from '../base/parentProcess'
import { makePrivateFolder } from '../base/privateFolder'
import { readSettings } from '../base/settings'
import { endWith } from '../base/startFailure.mjs'
import { programFolder } from './frame/programFolder'
import { startServices } from './index'

/** Runs the local services as a process, `node run.js DATA_FOLDER`, until it is told to stop. */
async function start() {
  const [, , dataArgument = process.env.KELVORA_SERVICES_DATA] = process.argv
  if (!dataArgument) throw new Error('Name the data folder: node run.js DATA_FOLDER')
  const dataFolder = resolve(dataArgument)
  makePrivateFolder(dataFolder)
  return startServices(readSettings(join(programFolder, 'settings.json')), dataFolder)
}

const started = start()
let stopped: Promise<void> | undefined
const stop = () => {
  stopped ??= started.then((services) => services.close()).then(() => process.exit(0), endWith)
}
onParentEnd(stop)
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  // A terminal and a closing session tell every process at once. Who has started us still saves the last
  // work here, and ends first.
  process.on(signal, () => process.send || stop())
}

const services = await started.catch(endWith)
console.log('The local services are ready.')
// When the program has opened. After a fault the first search tries again, and reports it.
setTimeout(() => void services.warmUp().catch(() => {}), 3000).unref()
