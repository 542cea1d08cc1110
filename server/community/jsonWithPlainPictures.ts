import { withoutPictureNotes } from '#basics';
import { picturesIn } from '../answers/picturesIn';

/** The JSON text of what is published, in which no photo tells where it was taken. Pages from before don't see to that. */
export function jsonWithPlainPictures(json: Buffer): Buffer {
  const parts: Buffer[] = [];
  let end = 0;
  for (const address of picturesIn(json)) {
    // Code goes on behind such a quotation mark, and nobody changes that.
    if (address.at(-1) === backslash) continue;
    const picture = address.subarray(address.indexOf(',') + 1);
    const bytes = Buffer.from(picture.toString('latin1'), 'base64');
    const plain = withoutPictureNotes(bytes);
    if (plain === bytes) continue;
    const start = picture.byteOffset - json.byteOffset;
    parts.push(json.subarray(end, start), Buffer.from(Buffer.from(plain).toString('base64')));
    end = start + picture.length;
  }
  return end ? Buffer.concat([...parts, json.subarray(end)]) : json;
}

const backslash = '\\'.charCodeAt(0);
