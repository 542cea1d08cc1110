import axe, { type AxeResults } from 'axe-core';
import type { Page } from 'playwright';

/** What `axe-core` finds in the page that people with a screen reader, a keyboard or weak eyes would stumble over. */
export async function findBarriers(page: Page): Promise<string[]> {
  await page.evaluate(axe.source);
  const { violations } = await page.evaluate<AxeResults>("axe.run({ resultTypes: ['violations'] })");
  const barriers: string[] = [];
  for (const { id, help, nodes } of violations) {
    const places = nodes.map(({ target }) => String(target[0]));
    const wrong = id === 'label-content-name-mismatch' ? await page.evaluate(calledOtherwise, places) : places;
    if (!wrong.length) continue;
    const named = nodes.filter(({ target }) => wrong.includes(String(target[0]))).slice(0, mostNamed);
    barriers.push(`${help} (${id}), ${wrong.length} in all`, ...named.map(({ html }) => `  ${html.slice(0, 160)}`));
  }
  return barriers;
}

const mostNamed = 3;

/** Of these controls, those whose names lack the first words on them, by which people call them. The rule itself wants the small print, too. */
function calledOtherwise(places: string[]): string[] {
  return places.filter((place) => {
    const control = document.querySelector(place);
    const words = control && document.createTreeWalker(control, NodeFilter.SHOW_TEXT).nextNode()?.textContent?.trim();
    return !words || !control?.getAttribute('aria-label')?.toLowerCase().includes(words.toLowerCase());
  });
}
