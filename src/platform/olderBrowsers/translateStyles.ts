import { HasConditions } from './HasConditions';

/** Browsers that don't know `:has()` leave out every rule with it. They get all styles once more, right behind, with something else in its place. */
export function translateStyles(): void {
  const conditions = new HasConditions();
  const translated = new WeakSet<Element>();
  let isWaiting = false;

  async function translate(link: HTMLLinkElement) {
    translated.add(link);
    const style = document.createElement('style');
    style.textContent = conditions.translate(await (await fetch(link.href)).text());
    link.after(style);
    update();
  }

  function update() {
    isWaiting = false;
    for (const link of document.querySelectorAll<HTMLLinkElement>('link[rel="stylesheet"]'))
      if (!translated.has(link)) translate(link).catch((error) => console.warn('Some styles are missing.', error));
    conditions.mark();
    // What this has changed itself is no news.
    observer.takeRecords();
  }

  const updateSoon = () => {
    if (!isWaiting) setTimeout(update, leastPause);
    isWaiting = true;
  };
  const observer = new MutationObserver(updateSoon);
  observer.observe(document, { subtree: true, childList: true, attributes: true });
  for (const type of ['focusin', 'focusout', 'input', 'change']) addEventListener(type, updateSoon, true);
}

/** Milliseconds. While an animation plays, the page changes with each frame. */
const leastPause = 50;
