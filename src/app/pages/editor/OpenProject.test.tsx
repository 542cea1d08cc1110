/*
 * Covers the passage from the placeholder to the real editor, and the way out when the editor
 * fails. `Screen` stands in for the app: it shows the project as long as the store has open work,
 * and plain text otherwise, so that text proves that the work was closed. The editor's arrival is
 * held back by a promise which the test resolves itself.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { AnimationEditor } from '#animation/editor/ui';
import { createTestStudio } from '../../studio/testing/createTestStudio';
import { StudioProvider, useStudio } from '../../studio/useStudio';
import { OpenProject } from './OpenProject';

const project = createProject('Кот');

/**
 * Throws while rendering, which is the kind of fault that an error boundary catches.
 */
function BrokenEditor(): never {
  throw new Error('Слой без ключей');
}

function Screen() {
  const work = useStudio((state) => state.openWork);
  return work ? <OpenProject work={work} /> : <p>Страницы</p>;
}

test('a fault in the editor leads back to the pages', async () => {
  const { studio } = createTestStudio(null, { rooms: { editor: async () => ({ AnimationEditor: BrokenEditor }) } });
  await studio.projects.openProject(project);
  const screen = await render(<Screen />, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  await screen.getByRole('button', { name: 'К проектам' }).click();
  await expect.element(screen.getByText('Страницы')).toBeVisible();
});

test.each([
  ['a phone', 390, 844],
  ['a desktop', 1440, 900],
])(
  'on %s the picture, the name and the way back stand where the editor that is on its way has them',
  async (_, width, height) => {
    await page.viewport(width, height);
    const { screen, arrive } = await openSlowly({ background: 'transparent', layers: [createLayer('star', project)] });
    // Measures the same three parts in whichever screen is shown. Both screens must therefore keep
    // the `h1`, the class and the label that are looked up here.
    const places = () =>
      ['h1', '.checkerboard', `[aria-label="Назад к проектам"]`].map((part) => {
        // A part that is not found is measured as a rectangle of zeros.
        const { x, y, width, height } = screen.container.querySelector(part)?.getBoundingClientRect() ?? new DOMRect();
        // For the heading only the position counts; its box may be of another size in the editor.
        return part === 'h1' ? [x, y] : [x, y, width, height];
      });
    const before = places();
    arrive();
    await expect.element(screen.getByRole('button', { name: 'Экспорт' })).toBeVisible();
    // The second argument is a number of digits, and the allowed difference is half of ten to its
    // negative: 10^0.5 / 2, about 1.58 pixels.
    const nearly = before.map((place) => place.map((length) => expect.closeTo(length, -0.5)));
    // Polled, because the layout may still settle after the export button has appeared.
    await expect.poll(places).toEqual(nearly);
  },
);

test('whoever presses the way back while the editor takes its place gets back', async () => {
  const { screen, arrive } = await openSlowly();
  const back = screen.getByRole('button', { name: 'Назад к проектам' }).element();
  const { x, y } = back.getBoundingClientRect();
  const at = { clientX: x + 5, clientY: y + 5, bubbles: true };
  // Only the press happens on the placeholder's button. The release comes after the exchange and
  // goes to whatever then lies at the same point, so the browser makes no click of its own here.
  back.dispatchEvent(new PointerEvent('pointerdown', at));
  arrive();
  await expect.element(screen.getByRole('button', { name: 'Экспорт' })).toBeVisible();
  document.elementFromPoint(at.clientX, at.clientY)?.dispatchEvent(new PointerEvent('pointerup', at));
  await expect.element(screen.getByText('Страницы')).toBeVisible();
});

/** Opens the project, whose editor is on its way until it may `arrive`. */
async function openSlowly(changes: Partial<AnimationProject> = {}) {
  // Replaced at once by the promise's `resolve`, since the function given to a promise runs
  // immediately. The editor is thus ready to be released before anything is rendered.
  let arrive = () => {};
  const editor = new Promise<void>((resolve) => {
    arrive = resolve;
  }).then(() => ({ AnimationEditor }));
  const { studio } = createTestStudio(null, { rooms: { editor: () => editor } });
  await studio.projects.openProject({ ...project, ...changes });
  const screen = await render(<Screen />, {
    wrapper: ({ children }) => <StudioProvider value={studio}>{children}</StudioProvider>,
  });
  return { screen, arrive: () => arrive() };
}
