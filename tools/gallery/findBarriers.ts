import axe, { type AxeResults } from 'axe-core';
import type { Page } from 'playwright';

/** What `axe-core` finds in the page that people with a screen reader, a keyboard or weak eyes would stumble over. */
export async function findBarriers(page: Page): Promise<string[]> {
  // Since it was last checked it can only have got another theme.
  const isKnown = await page.evaluate(() => 'axe' in window);
  if (!isKnown) await page.evaluate(axe.source);
  const { violations } = await page.evaluate<AxeResults>(
    `axe.run({ resultTypes: ['violations']${isKnown ? ", runOnly: 'color-contrast'" : ''} })`,
  );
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

/**
 * The controls whose names lack the first words on them, by which people call them. The rule itself wants the small print, too,
 * and the initials that stand for a picture.
 */
function calledOtherwise(places: string[]): string[] {
  const isRead = (text: Node) => !text.parentElement?.closest('[aria-hidden="true"]');
  return places.filter((place) => {
    const control = document.querySelector(place);
    if (!control) return true;
    const texts = document.createTreeWalker(control, NodeFilter.SHOW_TEXT, (text) =>
      isRead(text) ? NodeFilter.FILTER_ACCEPT : NodeFilter.FILTER_REJECT,
    );
    const words = texts.nextNode()?.textContent?.trim() ?? '';
    return !control.getAttribute('aria-label')?.toLowerCase().includes(words.toLowerCase());
  });
}
