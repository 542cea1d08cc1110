/**
 * A font file without one of its tables. Emoji come in two forms, of which the drawing library reads the smaller one.
 * @param {Buffer} font
 * @param {string} unwanted
 */
export function withoutFontTable(font, unwanted) {
  const records = Array.from({ length: font.readUInt16BE(4) }, (_, k) => font.subarray(12 + 16 * k, 28 + 16 * k));
  const kept = records.filter((record) => record.toString('latin1', 0, 4) !== unwanted);
  const header = Buffer.alloc(12 + 16 * kept.length);
  const steps = Math.floor(Math.log2(kept.length));
  font.copy(header, 0, 0, 4);
  // The second to fourth numbers help to search the list of tables.
  for (const [k, number] of [kept.length, 16 << steps, steps, 16 * kept.length - (16 << steps)].entries())
    header.writeUInt16BE(number, 4 + 2 * k);
  /** @type {Buffer[]} */
  const parts = [header];
  let offset = header.length;
  for (const [k, record] of kept.entries()) {
    const [start, length] = [record.readUInt32BE(8), record.readUInt32BE(12)];
    record.copy(header, 12 + 16 * k);
    header.writeUInt32BE(offset, 20 + 16 * k);
    const padding = (4 - (length % 4)) % 4;
    parts.push(font.subarray(start, start + length), Buffer.alloc(padding));
    offset += length + padding;
  }
  return Buffer.concat(parts);
}
