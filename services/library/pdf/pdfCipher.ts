import { createCipheriv, createDecipheriv, createHash } from 'node:crypto'
import { PdfString, Word, type Dictionary, type PdfValue } from './pdfSyntax'

/** The number and the generation of an object, of which its key is made. */
export type ObjectId = [number: number, generation: number]

export type Decipher = (data: Buffer, id: ObjectId) => Buffer

/** What stands in for the missing rest of a password. */
const padding = Buffer.from(
  '28bf4e5e4e758a4164004e56fffa01082e2e00b6d0683e802f0ca9fe6453697a',
  'hex',
)

/** Nobody opens it without its password. */
export class LockedPdf extends Error {}

/**
 * Reads files that anybody may open and that only refuse to be changed or copied, as many publishers
 * send them: they are encrypted with an empty password. Throws for every other kind.
 */
export function makeDecipher(encryption: Dictionary, fileId: PdfValue | undefined): Decipher {
  const numberOf = (name: string, usual: number) => Number(encryption.get(name) ?? usual)
  const version = numberOf('V', 0)
  if (encryption.get('Filter') !== 'Standard') throw new LockedPdf('The PDF has a lock of its own')
  if (!opensWithoutPassword(encryption, bytesOf(fileId)))
    throw new LockedPdf('The PDF has a password')
  if (version === 5) {
    const key = longKey(
      bytesOf(encryption.get('U')),
      bytesOf(encryption.get('UE')),
      numberOf('R', 6),
    )
    return (data) => decipherAes(data, key)
  }
  const filters = encryption.get('CF')
  const filter = filters instanceof Map ? filters.get(String(encryption.get('StmF'))) : undefined
  const isAes = filter instanceof Map && filter.get('CFM') === 'AESV2'
  const length = keyLength(encryption)
  const key = shortKey(encryption, bytesOf(fileId), length)
  return (data, [number, generation]) => {
    const id = Buffer.alloc(8)
    id.writeUInt32LE(number, 0)
    id.writeUInt16LE(generation, 3)
    const objectKey = digest(
      'md5',
      key,
      id.subarray(0, 5),
      Buffer.from(isAes ? 'sAlT' : ''),
    ).subarray(0, Math.min(length + 5, 16))
    return isAes ? decipherAes(data, objectKey) : decipherRc4(data, objectKey)
  }
}

function keyLength(encryption: Dictionary): number {
  const version = Number(encryption.get('V') ?? 0)
  return version === 4 ? 16 : version === 1 ? 5 : Number(encryption.get('Length') ?? 40) / 8
}

/** The file holds what comes of the right password. */
function opensWithoutPassword(encryption: Dictionary, fileId: Buffer): boolean {
  const expected = bytesOf(encryption.get('U'))
  const revision = Number(encryption.get('R'))
  if (revision >= 5) {
    const salt = expected.subarray(32, 40)
    const hash = revision === 5 ? digest('sha256', salt) : hardenedHash(salt)
    return hash.equals(expected.subarray(0, 32))
  }
  const key = shortKey(encryption, fileId, keyLength(encryption))
  if (revision === 2) return decipherRc4(padding, key).equals(expected.subarray(0, 32))
  let text = digest('md5', padding, fileId)
  for (let round = 0; round < 20; round++) {
    text = decipherRc4(text, key.map((byte) => byte ^ round) as Buffer)
  }
  return text.equals(expected.subarray(0, 16))
}

/** Whether the description of the document can be read by programs without a key. */
export function leavesMetadataOpen(encryption: Dictionary): boolean {
  const value = encryption.get('EncryptMetadata')
  return value instanceof Word && value.text === 'false'
}

function shortKey(encryption: Dictionary, fileId: Buffer, length: number): Buffer {
  const revision = Number(encryption.get('R'))
  const permissions = Buffer.alloc(4)
  permissions.writeInt32LE(Number(encryption.get('P')) | 0)
  const parts = [padding, bytesOf(encryption.get('O')).subarray(0, 32), permissions, fileId]
  let key = digest(
    'md5',
    ...parts,
    Buffer.alloc(leavesMetadataOpen(encryption) && revision >= 4 ? 4 : 0, 0xff),
  ).subarray(0, length)
  for (let round = 0; revision >= 3 && round < 50; round++)
    key = digest('md5', key).subarray(0, length)
  return key
}

function longKey(user: Buffer, wrapped: Buffer, revision: number): Buffer {
  const salt = user.subarray(40, 48)
  const wrapping = revision === 5 ? digest('sha256', salt) : hardenedHash(salt)
  const decipher = createDecipheriv('aes-256-cbc', wrapping, Buffer.alloc(16)).setAutoPadding(false)
  return Buffer.concat([decipher.update(wrapped.subarray(0, 32)), decipher.final()])
}

/** The hash of revision 6, for an empty password. */
function hardenedHash(salt: Buffer): Buffer {
  let key = digest('sha256', salt)
  for (let round = 0, last = 0; round < 64 || last > round - 32; round++) {
    const cipher = createCipheriv('aes-128-cbc', key.subarray(0, 16), key.subarray(16, 32))
    const text = cipher.setAutoPadding(false).update(Buffer.concat(Array<Buffer>(64).fill(key)))
    const sum = text.subarray(0, 16).reduce((total, byte) => total + byte, 0)
    key = digest(['sha256', 'sha384', 'sha512'][sum % 3], text)
    last = text[text.length - 1]
  }
  return key.subarray(0, 32)
}

function decipherAes(data: Buffer, key: Buffer): Buffer {
  const whole = data.subarray(0, data.length - (data.length % 16))
  if (whole.length < 32) return Buffer.alloc(0)
  const decipher = createDecipheriv(`aes-${key.length * 8}-cbc`, key, whole.subarray(0, 16))
  const text = decipher.setAutoPadding(false).update(whole.subarray(16))
  // The last byte tells how many were added to fill the last block; damaged files lack it.
  const added = text[text.length - 1]
  return added <= 16 ? text.subarray(0, text.length - added) : text
}

/** The system's library has given it up. */
function decipherRc4(data: Buffer, key: Buffer): Buffer {
  const state = Uint8Array.from({ length: 256 }, (_, index) => index)
  const swap = (one: number, other: number) =>
    ([state[one], state[other]] = [state[other], state[one]])
  for (let i = 0, j = 0; i < 256; i++) swap(i, (j = (j + state[i] + key[i % key.length]) % 256))
  let i = 0
  let j = 0
  return Buffer.from(
    data.map((byte) => {
      i = (i + 1) % 256
      j = (j + state[i]) % 256
      swap(i, j)
      return byte ^ state[(state[i] + state[j]) % 256]
    }),
  )
}

function digest(name: string, ...parts: Buffer[]): Buffer {
  return createHash(name).update(Buffer.concat(parts)).digest()
}

function bytesOf(value: PdfValue | undefined): Buffer {
  return Buffer.from(value instanceof PdfString ? value.bytes : '', 'latin1')
}
