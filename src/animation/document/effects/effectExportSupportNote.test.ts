/*
 * Runs the note builder on a small project whose composition also contains an instance of itself,
 * and compares the full list of notes.
 */
import { expect, test } from 'vitest';
import type { Layer } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { createEffect } from './createEffect';
import { effectExportSupportNote } from './effectExportSupportNote';

test('each visible layer with effects is named once, by its path', () => {
  const project = createProject();
  const layer = (name: string, overrides: Partial<Layer> = {}) =>
    createLayer('ellipse', project, { name, ...overrides });
  const blur = createEffect('blur');
  const disabled = { ...createEffect('hue'), enabled: false };
  const inner = layer('Звезда', { effects: [blur, disabled, createEffect('grain')] });
  // «Круг» shows the very composition that it lies in. The walk still ends, because a composition
  // is struck off before its layers are visited.
  const cards = {
    ...project,
    id: 'cards',
    name: 'Карточки',
    layers: [inner, layer('Круг', { compositionId: 'cards' })],
  };
  // The hidden instance comes first but doesn't use the composition up, so the star is reported
  // under «Первый». «Второй» shows it again and adds no note.
  const notes = effectExportSupportNote({
    ...project,
    compositions: [cards],
    layers: [
      layer('Скрытый', { visible: false, effects: [blur], compositionId: 'cards' }),
      layer('Выключенный', { effects: [disabled] }),
      layer('Первый', { effects: [blur], compositionId: 'cards' }),
      layer('Второй', { compositionId: 'cards' }),
    ],
  });
  const advice = 'эти эффекты поддерживаются в MP4, PNG и SVG. Для Lottie/TGS отключите их.';
  expect(notes).toEqual([
    `«Первый»: Размытие по Гауссу — ${advice}`,
    `«Первый / Звезда»: Размытие по Гауссу, Зерно — ${advice}`,
  ]);
});
