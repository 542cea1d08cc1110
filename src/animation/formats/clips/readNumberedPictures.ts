import { embedPicture } from '../pictures/embedPicture';
import type { ClipFrame } from './ClipFrame';

/** The pictures in the order of the numbers in their names: frame2 comes before frame10. */
export async function* readNumberedPictures(files: readonly File[]): AsyncGenerator<ClipFrame> {
  const { compare } = new Intl.Collator('en', { numeric: true });
  for (const file of files.toSorted((a, b) => compare(a.name, b.name)))
    yield { image: await embedPicture(file), count: files.length };
}
