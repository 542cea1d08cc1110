/*
 * Groups the pictures by a sheet name made from each one, lays every group out as one HTML page
 * with the images embedded as base64, and saves a screenshot of that whole page.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import type { Look, Size } from './looks';

interface Picture {
  /** "settings/language" stands on the sheet of the settings. */
  name: string;
  size: Size;
  look: Look;
  path: string;
}

/** Puts the pictures of one part, size, theme and language on one sheet. */
export async function writeSheets(page: Page, folder: string, pictures: Picture[]): Promise<void> {
  await page.setViewportSize({ width: 2040, height: 900 });
  for (const sheet of new Set(pictures.map(sheetOf))) {
    const shown = pictures.filter((picture) => sheetOf(picture) === sheet);
    const figures = await Promise.all(shown.map(figure));
    await page.setContent(`<style>${styles}</style>${figures.join('')}`);
    await page.screenshot({ path: `${folder}/${sheet}.png`, fullPage: true });
  }
}

/**
 * Only what stands before the first slash counts, so "settings/language" on a phone joins the
 * sheet that begins with "settings-phone". A name without a slash stays whole.
 */
function sheetOf({ name, size, look }: Picture): string {
  return [name.replace(/\/.*/, ''), size, look.theme, look.language].join('-');
}

async function figure({ name, size, path }: Picture): Promise<string> {
  // A picture that can't be read leaves an empty image above its caption. Otherwise one failure
  // would reject them all.
  const content = await readFile(path, 'base64').catch(() => '');
  const width = size === 'phone' ? 390 : 660;
  return `<figure><img width="${width}" alt="" src="data:image/png;base64,${content}"><figcaption>${name}</figcaption></figure>`;
}

const styles = `
  body { display: flex; flex-wrap: wrap; gap: 12px; margin: 12px; background: #777; font: 14px sans-serif }
  figure { margin: 0 }
  img { display: block }
`;
