import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chmod, mkdir, mkdtemp, open, readFile, rm, stat, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { moveFile } from '../moveFile'

/**
 * An update package is the folder of the built program in a `.tar.gz` archive. This makes one of a
 * program here, as the given version of it.
 */
export async function writeUpdatePackage(
  programFolder: string,
  version: string,
  packageFile: string,
): Promise<void> {
  const folder = await mkdtemp(join(tmpdir(), 'update-package-'))
  try {
    const manifestText = await readFile(join(programFolder, 'package.json'), 'utf8')
    const manifest = { ...(JSON.parse(manifestText) as object), version }
    await writeFile(join(folder, 'package.json'), JSON.stringify(manifest, null, 2))
    // Unpacked, the later of two files with one name takes the place of the other.
    await pack(programFolder, ['.', '-C', folder, 'package.json'], packageFile)
  } finally {
    await rm(folder, { recursive: true, force: true })
  }
}

/** Puts the packaged program in the place of the folder, or leaves that one as it was. */
export async function installUpdatePackage(
  packageFile: string,
  programFolder: string,
): Promise<void> {
  // Beside the old one, so that both moves stay on one disk and are done at once.
  const [incoming, outgoing] = [`${programFolder}.incoming`, `${programFolder}.outgoing`]
  await rm(incoming, { recursive: true, force: true })
  await rm(outgoing, { recursive: true, force: true })
  try {
    await mkdir(incoming)
    await unpack(packageFile, incoming)
    await readFile(join(incoming, 'main/index.js'))
    // The package may come from a folder that was its maker's alone.
    await chmod(incoming, (await stat(programFolder)).mode)
    await moveFile(programFolder, outgoing)
    await moveFile(incoming, programFolder).catch(async (error: unknown) => {
      await moveFile(outgoing, programFolder)
      throw error
    })
  } finally {
    await rm(incoming, { recursive: true, force: true })
  }
  await rm(outgoing, { recursive: true, force: true })
}

async function pack(folder: string, contents: string[], packageFile: string): Promise<void> {
  const file = await open(packageFile, 'w')
  await tar(['-czf', '-', ...contents], folder, ['ignore', file.fd]).finally(() => file.close())
}

async function unpack(packageFile: string, folder: string): Promise<void> {
  const file = await open(packageFile)
  await tar(['-xzf', '-'], folder, [file.fd, 'ignore']).finally(() => file.close())
}

/** Learns no archive's path: the `tar` that some shells bring to Windows takes its "C:" for another machine. */
async function tar(
  options: string[],
  folder: string,
  streams: (number | 'ignore')[],
): Promise<void> {
  const [code] = await once(
    spawn('tar', options, { cwd: folder, stdio: [...streams, 'inherit'] }),
    'exit',
  )
  if (code !== 0) throw new Error(`tar ${options.join(' ')} has ended with ${code}`)
}
