import { replacePictures } from './replacePictures';

/**
 * A copy of the document in which every picture, inline or as a reference, is what `transform` gives for it.
 * That may take its time; they are met one after another.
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
  for (const text of transformed.keys()) transformed.set(text, await transform(text));
  return replacePictures(document, (text) => transformed.get(text) ?? text);
}
