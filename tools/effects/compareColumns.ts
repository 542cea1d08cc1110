import { comparePictures, cutPicture, type PictureDifference } from '../corpus/pictures';
import type { EffectPlace } from './effectPages';

/** One browser with its picture of each page, as addresses. */
export interface Column {
  browser: string;
  pictures: string[];
}

export interface ComparedEffect extends EffectPlace {
  /** One for each column. */
  pictures: string[];
  /** How much each further column differs from the first. */
  differences: PictureDifference[];
}

/** Cuts each effect out of the pictures and compares the browsers. Runs in a page. */
export async function compareColumns(
  columns: readonly Column[],
  places: readonly EffectPlace[],
  side: number,
): Promise<ComparedEffect[]> {
  const size = { width: side, height: side };
  const effects: ComparedEffect[] = [];
  for (const place of places) {
    const { page, x, y } = place;
    const pictures = await Promise.all(columns.map((column) => cutPicture(column.pictures[page], { x, y, ...size })));
    const [first, ...others] = pictures;
    const differences = await Promise.all(
      others.map((other) => comparePictures(first, other, { width: side / 2, height: side / 2 })),
    );
    effects.push({ ...place, pictures, differences });
  }
  return effects;
}
