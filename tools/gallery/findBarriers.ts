import axe, { type AxeResults } from 'axe-core';
import type { Page } from 'playwright';

/** What `axe-core` finds in the page that people with a screen reader, a keyboard or weak eyes would stumble over. */
export async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate<AxeResults>("axe.run({ resultTypes: ['violations'] })");
  return violations.flatMap(({ id, help, nodes }) => [
    `${help} (${id})`,
    ...nodes.slice(0, mostNamed).map(({ html }) => `  ${html.slice(0, 160)}`),
    ...(nodes.length > mostNamed ? [`  … ${nodes.length} in all`] : []),
  ]);
}

const mostNamed = 3;
