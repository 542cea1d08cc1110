import { createHash } from 'node:crypto';
import { withPlainPictures } from '#design/formats';
import type { UiKit, UiKitDesignFile } from '#design/host';
import { unpackText } from '../answers/packedText';

/** What is stored of a kit; its design is the Base64 text of the .fig file. */
export interface KitContent {
  kit: UiKit;
  design?: string;
}

/** The JSON text of a kit in whose design no photo tells where it was taken; the very same bytes where none does. */
export function kitWithPlainDesign(json: Buffer): Buffer {
  const content: KitContent = JSON.parse(json.toString());
  if (!content.design) return json;
  const bytes = Buffer.from(content.design, 'base64');
  const plain = withPlainPictures(bytes);
  if (plain === bytes) return json;
  return Buffer.from(JSON.stringify({ ...content, design: Buffer.from(plain).toString('base64') }));
}

/** What lists say of a kit's design. Pages compare it with the file that they get. */
export function designDetails(bytes: Buffer): Omit<UiKitDesignFile, 'filename'> {
  return { byteLength: bytes.length, sha256: createHash('sha256').update(bytes).digest('hex') };
}

/** The same of what is stored. */
export function kitDetails(packed: Buffer) {
  const { design = '' }: KitContent = JSON.parse(unpackText(packed));
  return { design: designDetails(Buffer.from(design, 'base64')) };
}
