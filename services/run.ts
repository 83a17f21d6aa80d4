import { join, resolve } from 'node:path'
import { makePrivateFolder } from '../privateFolder'
import { readSettings } from '../settings'
import { endWith } from '../startFailure.mjs'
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

const services = await start().catch(endWith)
console.log('The local services are ready.')
// When the program has opened. After a fault the first search tries again, and reports it.
setTimeout(() => void services.warmUp().catch(() => {}), 3000).unref()

const stop = () => void services.close().then(() => process.exit(0))
process.once('SIGINT', stop)
process.once('SIGTERM', stop)
// The command that started us has ended.
process.once('disconnect', stop)
