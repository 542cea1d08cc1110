import { renderFrameToCanvas } from '#animation/formats';
import { effectPlaces, effectProject, side } from './effectPages';
import { pictureSize } from './Photographer';

/** Runs in a page: every effect as this browser puts it into pictures and films, on sheets like those of `effectPages`. */
export async function exportEffects(): Promise<string[]> {
  const sheets: HTMLCanvasElement[] = [];
  for (const { page, x, y, ...effect } of effectPlaces) {
    sheets[page] ??= Object.assign(document.createElement('canvas'), pictureSize);
    const frame = await renderFrameToCanvas(effectProject(effect), 0, true);
    sheets[page].getContext('2d')?.drawImage(frame, x, y, side, side);
  }
  return sheets.map((sheet) => sheet.toDataURL());
}
