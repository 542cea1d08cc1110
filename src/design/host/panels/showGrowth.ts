import type { SyntheticEvent } from 'react';

/** A section of a panel that a press or choice makes longer scrolls into view: what opens or is added at the lower edge would go unseen. */
export function showGrowth({ target }: SyntheticEvent): void {
  if (!(target instanceof Element)) return;
  const section = target.closest('button, select, [type="radio"], [type="checkbox"]')?.closest('section');
  if (!section) return;
  const { offsetHeight } = section;
  requestAnimationFrame(() => {
    if (section.offsetHeight > offsetHeight) section.scrollIntoView({ block: 'nearest' });
  });
}
