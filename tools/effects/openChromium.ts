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
    close: () => browser.close(),
  };
}
