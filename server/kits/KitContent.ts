import { createHash } from 'node:crypto';
import { withPlainPictures } from '#design/formats';
import type { UiKit, UiKitDesignFile } from '#design/host';

/** What is stored of a kit; its design is the Base64 text of the .fig file. */
export interface KitContent {
  kit: UiKit;
  design?: string;
}

/** The JSON text of a kit in whose design no photo tells where it was taken; the very same bytes where none does. */
export function kitWithPlainDesign(json: Buffer): Buffer {
  const design = designIn(json);
  if (!design.length) return json;
  const bytes = bytesOf(design);
  const plain = withPlainPictures(bytes);
  if (plain === bytes) return json;
  const start = design.byteOffset - json.byteOffset;
  const text = Buffer.from(Buffer.from(plain).toString('base64'), 'latin1');
  return Buffer.concat([json.subarray(0, start), text, json.subarray(start + design.length)]);
}

/** What lists say of a kit's design. Pages compare it with the file that they get. */
export function designDetails(bytes: Buffer): Omit<UiKitDesignFile, 'filename'> {
  return { byteLength: bytes.length, sha256: createHash('sha256').update(bytes).digest('hex') };
}

/** The same of the design in a JSON text. */
export const designDetailsIn = (json: Buffer) => designDetails(bytesOf(designIn(json)));

/**
 * The Base64 text of the design in a kit's JSON text, which it ends; nothing where it has none. It stays bytes: to read all of it as letters would take the
 * server's one thread several times as long.
 */
export function designIn(json: Buffer): Buffer {
  const start = json.lastIndexOf(designStart) + designStart.length;
  const end = json.length - designEnd.length;
  const hasDesign =
    start >= designStart.length && json.indexOf('"', start) === end && json.subarray(end).equals(designEnd);
  return hasDesign ? json.subarray(start, end) : Buffer.alloc(0);
}

const designStart = '"design":"';
const designEnd = Buffer.from('"}');

const bytesOf = (base64: Buffer) => Buffer.from(base64.toString('latin1'), 'base64');
