import { forEachTogether } from '#basics';
import { replacePictures } from './replacePictures';

/**
 * A copy of the document in which every picture, inline or as a reference, is what `transform` gives for it.
 * That may take its time: they are met in their order, some at once, and each but once.
 */
export async function rewriteMediaReferences<Document>(
  document: Document,
  transform: (text: string) => Promise<string>,
): Promise<Document> {
  const transformed = new Map<string, string>();
  replacePictures(document, (text) => {
    transformed.set(text, text);
    return text;
  });
  await forEachTogether(transformed.keys(), transformsAtOnce, async (text) => {
    transformed.set(text, await transform(text));
  });
  return replacePictures(document, (text) => transformed.get(text) ?? text);
}

/** Most of a short request is the way there and back. Browsers have no more connections to a server than that. */
const transformsAtOnce = 6;
