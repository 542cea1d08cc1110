import { randomUUID } from 'node:crypto';

/** All pictures in a JSON text, and perhaps some texts that only look like one. */
export function* picturesIn(json: Buffer): Generator<Buffer> {
  let end = 0;
  for (let start = json.indexOf(quotedPicture); start >= 0; start = json.indexOf(quotedPicture, end)) {
    end = json.indexOf('"', start + 1);
    yield json.subarray(start + 1, end);
  }
}

const quotedPicture = '"data:image/';

/**
 * Changes a JSON text in which short names stand for the pictures, and puts these back in. They stay bytes: as letters, megabytes of them would take the
 * server's one thread many times as long.
 */
export function changeAroundPictures(json: Buffer, change: (text: string) => string): Buffer {
  const mark = randomUUID();
  const pictures: Buffer[] = [];
  const parts: Buffer[] = [];
  let end = 0;
  for (const picture of picturesIn(json)) {
    if (picture.at(-1) === backslash) continue; // the text goes on behind that quotation mark
    const start = picture.byteOffset - json.byteOffset;
    parts.push(json.subarray(end, start), Buffer.from(`${mark}${pictures.length};`));
    pictures.push(picture);
    end = start + picture.length;
  }
  const text = Buffer.concat([...parts, json.subarray(end)]).toString();
  return Buffer.concat(partsWithPictures(change(text), mark, (name) => pictures[Number(name)]));
}

/** The pieces of a text in which each picture is called by the mark and a name that ends with a semicolon. */
export function partsWithPictures(text: string, mark: string, find: (name: string) => Buffer | undefined): Buffer[] {
  const [start, ...rest] = text.split(mark);
  return [
    Buffer.from(start),
    ...rest.flatMap((part) => {
      const end = part.indexOf(';');
      return [find(part.slice(0, end)) ?? [], Buffer.from(part.slice(end + 1))].flat();
    }),
  ];
}

const backslash = '\\'.charCodeAt(0);
