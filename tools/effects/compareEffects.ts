/*
 * Photographs the effect pages in each browser that opens, cuts the pictures into single effects
 * and measures how far each column lies from the first. A browser yields two columns: the pages as
 * it draws them, and the sheets that its own export makes through the modules from `server`. The
 * cutting and comparing happen in a Chromium page, and further Chromium pages lay out the sheets
 * that are kept as PNG files. `CHROMIUM` must be in the environment by then, as the launches here
 * read it.
 */
import { mkdir, rm, writeFile } from 'node:fs/promises';
import { pathToFileURL } from 'node:url';
import { chromium, type JSHandle } from 'playwright';
import { EffectCatalog } from '#animation/document';
import type { PictureDifference } from '../corpus/pictures';
import type { Column, ComparedEffect } from './compareColumns';
import { effectPages, effectPlaces, positionNames, side } from './effectPages';
import { openChromium } from './openChromium';
import { openFirefox } from './openFirefox';
import { openWebKit } from './openWebKit';

const folder = 'dist/effects';

const browsers = { Chromium: openChromium, Firefox: openFirefox, WebKit: openWebKit };

/** Puts every effect, as each installed browser draws and exports it, on a sheet for each position of its layer, and names those that differ. `server` gives pages the tools' modules. */
export async function compareEffects(server: string): Promise<void> {
  // Clears pages and sheets of an earlier run; `force` lets a run pass where the folder doesn't
  // exist yet.
  await rm(folder, { recursive: true, force: true });
  await mkdir(folder, { recursive: true });
  const pages = await Promise.all(
    effectPages().map(async (page, k) => {
      await writeFile(`${folder}/${k + 1}.html`, page);
      return pathToFileURL(`${folder}/${k + 1}.html`).href;
    }),
  );
  // The browsers work at the same time, but `Promise.all` keeps the order of `browsers`, so the
  // first column, against which the others are measured, is Chromium's drawing. A browser that
  // isn't there gives an empty list, which `flat` drops: without Firefox the columns are Chromium,
  // Chromium exports, WebKit, WebKit exports.
  const columns = (
    await Promise.all(Object.entries(browsers).map((browser) => takePictures(...browser, pages, server)))
  ).flat();
  const effects = await cutAndCompare(server, columns);
  const differing = effects.filter(({ differences }) => differences.some(isSeen));
  for (const { type, position, differences } of differing)
    console.log(`${type.padEnd(20)} ${position.padEnd(9)} ${describe(columns, differences)}`);
  for (const position of positionNames)
    await writeSheet(
      position,
      columns,
      effects.filter((effect) => effect.position === position),
    );
  const names = columns.map(({ browser }) => browser).join(', ');
  // An effect may differ in several positions, yet counts once here.
  const types = new Set(differing.map(({ type }) => type));
  console.log(`${types.size} of ${EffectCatalog.length} effects differ in ${names}: see ${folder}`);
}

async function takePictures(
  browser: string,
  open: (typeof browsers)[keyof typeof browsers],
  pages: string[],
  server: string,
): Promise<Column[]> {
  const photographer = await open();
  if (!photographer) {
    console.log(`${browser} isn't installed here.`);
    return [];
  }
  try {
    const pictures: string[] = [];
    for (const page of pages)
      pictures.push(`data:image/png;base64,${(await photographer.photograph(page)).toString('base64')}`);
    // The path is joined on directly, so `server` has to end in a slash. The import is text
    // because it must run in the browser, where Vite's server answers it.
    const exported = await photographer.ask(
      `${server}bench/page.html`,
      "import('/tools/effects/exportEffects.ts').then((module) => module.exportEffects())",
    );
    return [
      { browser, pictures },
      { browser: `${browser} exports`, pictures: exported as string[] },
    ];
  } finally {
    await photographer.close();
  }
}

async function cutAndCompare(server: string, columns: Column[]): Promise<ComparedEffect[]> {
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  const page = await browser.newPage();
  await page.goto(`${server}bench/page.html`);
  // As text, since Vite would rewrite the import for Node.
  const tool: JSHandle<typeof import('./compareColumns')> = await page.evaluateHandle(
    "import('/tools/effects/compareColumns.ts')",
  );
  // `evaluate` hands over a single argument, so the three travel as one tuple and are spread again
  // in the page.
  const effects = await tool.evaluate(({ compareColumns }, input) => compareColumns(...input), [
    columns,
    effectPlaces,
    side,
  ] as const);
  await browser.close();
  return effects;
}

/** Each browser smooths edges, rounds colours and places moved pixels a little in its own way. */
function isSeen({ mean, area }: PictureDifference): boolean {
  // Either figure is enough: a mean of 4 with an area of 150 still passes, while a mean of 1 with
  // an area of 151 counts as a difference.
  return mean > 4 || area > 150;
}

/**
 * The first column has no difference of its own, so difference 0 belongs to column 1. A mean of
 * 5.24 and an area of 180 there read "Chromium exports 5.2 / 180".
 */
function describe(columns: Column[], differences: PictureDifference[]): string {
  const figures = differences.map(({ mean, area }, k) => `${columns[k + 1].browser} ${mean.toFixed(1)} / ${area}`);
  return figures.join(', ');
}

async function writeSheet(name: string, columns: Column[], effects: ComparedEffect[]): Promise<void> {
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  const page = await browser.newPage({ viewport: { width: 1600, height: 900 } });
  const figures = effects.map(({ type, pictures, differences }) => {
    const images = pictures.map((picture) => `<img alt="" src="${picture}">`).join('');
    const mark = differences.some(isSeen) ? ' class="differs"' : '';
    return `<figure${mark}>${images}<figcaption>${type}<br>${describe(columns, differences)}</figcaption></figure>`;
  });
  const heading = `<h1>${columns.map((column) => column.browser).join(' · ')}</h1>`;
  await page.setContent(`<style>${styles}</style>${heading}${figures.join('')}`);
  // The figures wrap into as many rows as they need, so the picture takes the full page and not
  // just the 900 pixels of the window.
  await page.screenshot({ path: `${folder}/${name}.png`, fullPage: true });
  await browser.close();
}

const styles = `
  body { display: flex; flex-wrap: wrap; gap: 12px; margin: 12px; font: 13px sans-serif }
  h1 { width: 100%; margin: 0; font-size: 18px }
  figure { margin: 0; padding: 3px; border: 2px solid #ccc }
  .differs { border-color: #e00 }
  img { width: 126px }
`;
