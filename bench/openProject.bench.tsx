/*
 * Measures how long a click on a project's card takes until the editor shows its picture, against
 * putting the same screen up from its HTML. The project is saved and listed in the store before
 * the app is rendered into `place`, so that the home page has a card to click. openCard keeps the
 * editor's HTML in `screen`, and showCopy shows just that, so the card has to be opened once
 * before the reference means anything.
 */
import { createRoot } from 'react-dom/client';
import { createLayer, createProject } from '#animation/document';
import { AnimationEditor } from '#animation/editor/ui';
import { browserServices, createStudio } from '#app';
import { createTestRooms } from '#app/testing';
import { App } from '#app/ui';
import type { Comparison } from './Comparison';
import { painted } from './painted';

const empty = createProject('Созвездие');
const layers = Array.from({ length: 40 }, (_, k) => createLayer('star', empty, { x: 17 * k, y: 13 * k }));
const project = { ...empty, layers };

const studio = createStudio(browserServices({ ...createTestRooms(), editor: async () => ({ AnimationEditor }) }));
// What the studio does by itself isn't measured.
studio.start = () => () => {};
await studio.services.device.saveLocalProject(project, studio.state.account.scope);
studio.store.setState({
  projects: await studio.services.device.listProjectSummaries(studio.state.account.scope),
  areProjectsListed: true,
});
const place = document.body.appendChild(document.createElement('div'));
createRoot(place).render(<App studio={studio} />);

const card = '[data-home-page] article button';

export default [
  {
    what: 'from the card of a project with 40 layers to the editor with its picture',
    run: openCard,
    async time(run) {
      // Going back to the home page and waiting for its card happen before the clock starts, so
      // neither is counted.
      await studio.projects.closeProject();
      await shown(card);
      const start = performance.now();
      await run();
      return performance.now() - start;
    },
    // A busy machine slows both alike: the page's own thread works for a tenth of a second.
    reference: { what: 'the same screen, shown from its HTML', run: showCopy },
    goal: 1.5,
    reason:
      'the home page is also taken away, and each part of the editor made and measured, which its finished HTML spares',
  },
] satisfies Comparison[];

async function openCard(): Promise<void> {
  (await shown(card)).click();
  // An SVG that is still empty doesn't match: there has to be an element inside it.
  await shown('[aria-label="Холст анимации"] svg *');
  await painted();
  screen = place.innerHTML;
}

/** The editor as it was shown last. */
let screen = '';

async function showCopy(): Promise<void> {
  const copy = document.createElement('div');
  copy.innerHTML = screen;
  place.replaceWith(copy);
  // Reading the box makes the browser lay out the copy at once.
  copy.getBoundingClientRect();
  await new Promise(requestAnimationFrame);
  await painted();
  // The live page has to return, since the next run looks for its card in `place`.
  copy.replaceWith(place);
}

/**
 * Looks at once and then again at each frame, so what is already there costs no wait.
 */
async function shown(selector: string): Promise<HTMLElement> {
  for (;;) {
    const found = place.querySelector<HTMLElement>(selector);
    if (found) return found;
    await new Promise(requestAnimationFrame);
  }
}
