/*
 * Drives the dialog in a browser the way a user does, by labels and button names. What counts is
 * either the source time handed to onApply or, after a detour through several buttons, that the
 * draft equals the layer again and there is nothing to apply. The playhead stays at 0, so freezing
 * uses the layer's start wherever the layer begins later.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import {
  type AnimationProject,
  type Composition,
  createComposition,
  createCompositionInstanceLayer,
  createProject,
  type Layer,
  type SourceTime,
} from '#animation/document';
import { ClipControls } from './ClipControls';

/**
 * The source has to be among the project's compositions, or the dialog shows a hint in place of
 * the speed controls. `applied` reads the last call, so it is meaningful only after the apply
 * button was clicked.
 */
function openControls(project: AnimationProject, source: Composition, layer: Layer) {
  const onApply = vi.fn();
  const whole = { ...project, compositions: [source] };
  const controls = <ClipControls layer={layer} project={whole} time={0} onApply={onApply} onClose={() => {}} />;
  return { shown: render(controls), applied: (): SourceTime => onApply.mock.lastCall?.[0].sourceTime };
}

test('a clip that begins on a late frame of its source says so to the frame, and can be frozen there', async () => {
  const project = { ...createProject(), duration: 60, fps: 60 };
  const source = { ...createComposition(project, 'A'), duration: 60 };
  const layer = createCompositionInstanceLayer(project, source);
  // 3001 / 60 has no short decimal form. The field shows it as 50.016667, but freezing must keep
  // the exact value and not the rounded text.
  const late = { ...layer, sourceTime: { offset: 3001 / 60, rate: 1, repeat: 'once' as const } };
  const { shown, applied } = openControls(project, source, late);
  const screen = await shown;
  await expect.element(screen.getByLabelText('Смещение, с')).toHaveValue('50.016667');
  await screen.getByRole('button', { name: 'Стоп-кадр' }).click();
  await screen.getByRole('button', { name: 'Применить' }).click();
  expect(applied()).toEqual({ offset: 3001 / 60, rate: 0, repeat: 'once' });
});

// At 30 fps a frame lasts 0.033333… s, so 0.067 means frame 2. 0.05 lies halfway between frames 1
// and 2 and stays as typed.
test.each([
  ['0.033333', 1 / 30],
  ['0.067', 2 / 30],
  ['-0.033333', -1 / 30],
  ['0.05', 0.05],
])('an offset typed as %s s begins with the frame that is meant', async (typed, offset) => {
  const project = { ...createProject(), fps: 30 };
  const source = createComposition(project, 'A');
  const { shown, applied } = openControls(project, source, createCompositionInstanceLayer(project, source));
  const screen = await shown;
  await screen.getByLabelText('Смещение, с').fill(typed);
  // The field reports its value through onCommit, so the focus leaves it before anything is
  // applied.
  await userEvent.tab();
  await screen.getByRole('button', { name: 'Применить' }).click();
  expect(applied().offset).toBe(offset);
});

test.each<[string, Partial<SourceTime>, string[]]>([
  ['slower than there is room for', {}, ['0.25×', '2×', '1×']],
  ['frozen', { rate: 2, repeat: 'loop' }, ['Стоп-кадр', 'Стоп-кадр']],
  ['reversed, twice as fast, and reset', {}, ['Реверс', '2×', 'Сбросить скорость']],
  ['repeated, and reset', {}, ['По кругу', 'Сбросить скорость']],
])('a part of a clip that was %s for a while is the same part again', async (_, played, buttons) => {
  const project = { ...createProject(), fps: 30, duration: 3 };
  const source = { ...createComposition(project, 'A'), duration: 3 };
  const sourceTime: SourceTime = { offset: 0.5, rate: 1, repeat: 'once', ...played };
  // In the first case 0.25× would need 1.5 / 0.25 = 6 s, but the project ends at 3. 2× and 1× are
  // then worked out from the part before any speed change, so its end returns to 2.
  const part = { ...createCompositionInstanceLayer(project, source), inPoint: 0.5, outPoint: 2, sourceTime };
  const { shown } = openControls(project, source, part);
  const screen = await shown;
  for (const name of buttons) await screen.getByRole('button', { name, exact: true }).click();
  await expect.element(screen.getByRole('button', { name: 'Применить' })).toBeDisabled();
});
