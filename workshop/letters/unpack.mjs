// Writes web fonts as TrueType files, the only kind that the drawing library reads on every system.
// node unpack.mjs TARGET FONT.woff...
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { inflateSync } from 'node:zlib'

const [target, ...fonts] = process.argv.slice(2)
mkdirSync(target, { recursive: true })
for (const font of fonts) {
  writeFileSync(join(target, `${basename(font, '.woff')}.ttf`), unpack(readFileSync(font)))
}

function unpack(woff) {
  const count = woff.readUInt16BE(12)
  const header = Buffer.alloc(12 + count * 16)
  const power = Math.floor(Math.log2(count))
  woff.copy(header, 0, 4, 8)
  header.writeUInt16BE(count, 4)
  header.writeUInt16BE(2 ** power * 16, 6)
  header.writeUInt16BE(power, 8)
  header.writeUInt16BE((count - 2 ** power) * 16, 10)

  const parts = [header]
  let end = header.length
  for (let i = 0; i < count; i++) {
    const entry = 44 + i * 20
    const [start, packedLength, length, checksum] = [4, 8, 12, 16].map(field => woff.readUInt32BE(entry + field))
    const packed = woff.subarray(start, start + packedLength)
    const place = 12 + i * 16
    woff.copy(header, place, entry, entry + 4)
    header.writeUInt32BE(checksum, place + 4)
    header.writeUInt32BE(end, place + 8)
    header.writeUInt32BE(length, place + 12)

    // Every table begins at a multiple of four bytes.
    const padding = Buffer.alloc(-length & 3)
    parts.push(packedLength < length ? inflateSync(packed) : packed, padding)
    end += length + padding.length
  }

  return Buffer.concat(parts)
}
