/*
 * Checks which projects are judged too slow to draw because of their effects. Each case is spread
 * over an empty project and given to `hasSlowEffects`, which adds up estimated milliseconds for
 * the layers at moments all through it and answers true once a frame exceeds the limit.
 */
import { expect, test } from 'vitest';
import { createEffect } from '../effects/createEffect';
import { EffectCatalog } from '../effects/EffectCatalog';
import type { AnimationProject, Layer, LayerEffect } from '../project/AnimationProject';
import { createLayer } from '../project/createLayer';
import { createProject } from '../project/createProject';
import { hasSlowEffects } from './slowEffects';

/**
 * At 900 by 900 the estimate's scale is 900 / sqrt(900 × 900) = 1, so lengths in the cases below
 * are screen pixels unless a case sets its own frame.
 */
const empty = { ...createProject('Кадр'), width: 900, height: 900 };

function effects(count: number, type: string, params: LayerEffect['params'] = {}): LayerEffect[] {
  const { params: usual, ...effect } = createEffect(type);
  return Array.from({ length: count }, () => ({ ...effect, params: { ...usual, ...params } }));
}

function square(side: number, changes: Partial<Layer>): Layer {
  return createLayer('rectangle', empty, { width: side, height: side, ...changes });
}

const heavy = square(300, { effects: effects(4, 'outline', { width: 48 }) });
/**
 * Shown in a layer 900 wide, this is enlarged 900 / 90 = 10 times, so the square of 300 counts as
 * 3000 pixels each way.
 */
const inner = { ...empty, id: 'inner', name: 'Внутри', width: 90, height: 90, layers: [heavy] };
/**
 * The index serves as both id and time: scale 1 at time 0, 30 at time 1. Only looks at later
 * moments find the layer large.
 */
const growing = { scaleX: [1, 30].map((value, time) => ({ id: `${time}`, time, value, easing: 'linear' as const })) };

test.each<[string, Partial<AnimationProject>, boolean]>([
  ['wide outlines', { layers: [square(300, { effects: effects(12, 'outline', { width: 48 }) })] }, true],
  [
    'a stack of smears',
    { layers: [square(300, { effects: effects(12, 'directional-smear', { length: 128 }) })] },
    true,
  ],
  [
    'the same outlines switched off',
    {
      layers: [
        square(300, {
          effects: effects(12, 'outline', { width: 48 }).map((effect) => ({ ...effect, enabled: false })),
        }),
      ],
    },
    false,
  ],
  [
    'vignettes that reach far beyond the frame',
    { layers: Array.from({ length: 40 }, () => square(5000, { effects: effects(1, 'vignette') })) },
    true,
  ],
  ['a few outlines', { layers: [heavy] }, false],
  [
    'a few outlines in a composition that is shown larger',
    { layers: [square(900, { compositionId: 'inner' })], compositions: [inner] },
    true,
  ],
  [
    'a few outlines on a layer that grows',
    { layers: [{ ...heavy, tracks: { ...growing, scaleY: growing.scaleX } }] },
    true,
  ],
  [
    'a rich scene',
    { layers: EffectCatalog.slice(0, 60).map(({ type }) => square(200, { effects: effects(3, type) })) },
    false,
  ],
  [
    'a sticker with a shadow, a glow, an outline and a blur on every layer',
    {
      width: 512,
      height: 512,
      layers: Array.from({ length: 8 }, () =>
        square(200, { effects: ['shadow', 'glow', 'outline', 'blur'].flatMap((type) => effects(1, type)) }),
      ),
    },
    false,
  ],
])('%s', (_, content, isSlow) => expect(hasSlowEffects({ ...empty, ...content })).toBe(isSlow));

// A layer of 900 covers the frame exactly, so each effect is measured alone at full size.
test('no effect is too slow by itself, at its usual values over the whole frame', () => {
  const slow = EffectCatalog.filter(({ type }) =>
    hasSlowEffects({ ...empty, layers: [square(900, { effects: effects(1, type) })] }),
  );
  expect(slow).toEqual([]);
});
