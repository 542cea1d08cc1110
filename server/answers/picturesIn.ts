/** All pictures in a JSON text, and perhaps some texts that only look like one. */
export function* picturesIn(json: Buffer): Generator<Buffer> {
  let end = 0;
  for (let start = json.indexOf(quotedPicture); start >= 0; start = json.indexOf(quotedPicture, end)) {
    end = json.indexOf('"', start + 1);
    yield json.subarray(start + 1, end);
  }
}

const quotedPicture = '"data:image/';
