/*
 * Opens the Chromium named by `CHROMIUM` with one page the size of a picture. Each call navigates
 * that same page, so calls must wait for one another.
 */
import { chromium } from 'playwright';
import { type Photographer, pictureSize, settled } from './Photographer';

export async function openChromium(): Promise<Photographer> {
  const browser = await chromium.launch({ executablePath: `${process.env.CHROMIUM}` });
  const page = await browser.newPage({ viewport: pictureSize });
  return {
    async photograph(address) {
      await page.goto(address);
      await settled();
      return page.screenshot();
    },
    async ask(address, expression) {
      await page.goto(address);
      return page.evaluate(expression);
    },
    close: () => browser.close(),
  };
}
