/*
 * Tests when shader players start, pause, change size and give up. `play` replaces the real start
 * with promises that the test settles by hand, and each fake shader notes the time steps it was
 * asked to draw. The box is 100 by 50, so zoom and pan alone decide size and visibility.
 */
import { expect, test, vi } from 'vitest';
import type { ShaderFill } from './collectPageShaderFills';
import { ShaderPlayers } from './ShaderPlayers';
import type { RunningShader } from './startShader';

/** One shader that fills a layer, with starts that end when the test says so. */
function play() {
  const starts: { begin(): Promise<void>; fail(): Promise<void>; steps: number[]; dispose: () => void }[] = [];
  const start = () =>
    new Promise<RunningShader>((resolve, reject) => {
      const steps: number[] = [];
      const dispose = vi.fn();
      const shader = { drawFrame: async (step: number) => void steps.push(step), dispose };
      // The timeout lets the players finish their own awaits on the promise before the test goes
      // on.
      const settle = (end: () => void) => {
        end();
        return new Promise<void>((done) => setTimeout(done));
      };
      starts.push({
        steps,
        dispose,
        begin: () => settle(() => resolve(shader)),
        fail: () => settle(() => reject(new Error('No memory'))),
      });
    });
  const players = new ShaderPlayers(start, () => {});
  const follow = ({ zoom = 1, panX = 0, type = 'Plasma' } = {}) => {
    const box = { x: 0, y: 0, width: 100, height: 50 };
    const fill: ShaderFill = {
      preset: { components: [{ type }] },
      nodeIds: new Set(['1']),
      bounds: [box],
      sizes: [box],
    };
    players.follow(new Map([['hash', fill]]), { zoom, panX, panY: 0, viewport: { width: 300, height: 300 } });
  };
  const draw = async (seconds: number) => {
    for (const [, player] of players.playing()) await player.drawFrame(seconds * 1000);
  };
  return { players, starts, follow, draw };
}

test('a shader stands still out of view, and goes on in another size once that is ready', async () => {
  const { starts, follow, draw } = play();
  follow();
  await starts[0].begin();
  await draw(10);
  await draw(11);
  // The right edge now lies at 0, which counts as out of view, so the draw at 20 reaches no
  // player.
  follow({ panX: -100 });
  await draw(20);
  follow();
  await draw(30);
  await draw(32);
  // The first draw after a start or a pause adds no time, so 11 to 30 is lost and 30 to 32 gives
  // 2.
  expect(starts[0].steps).toEqual([0, 1, 0, 2]);

  // 1.4 times the size is within the factor of 1.5 and needs no new player; 2 is not.
  follow({ zoom: 1.4 });
  expect(starts).toHaveLength(1);
  follow({ zoom: 2 });
  await draw(33);
  expect(starts[0].steps).toHaveLength(5);
  await starts[1].begin();
  await draw(34);
  // The new player takes over 0 + 1 + 0 + 2 + 1 = 4 seconds and catches up in its first step.
  expect(starts[1].steps).toEqual([4]);
  expect(starts[0].dispose).toHaveBeenCalledOnce();
});

test('what failed is not tried again before it changes', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { players, starts, follow } = play();
  follow();
  await starts[0].fail();
  // A failed first start blocks its preset in any size.
  follow({ zoom: 3 });
  expect([players.isEmpty, starts.length]).toEqual([true, 1]);
  follow({ type: 'Waves' });
  await starts[1].begin();
  follow({ type: 'Waves', zoom: 2 });
  await starts[2].fail();
  // Only 1.05 times the size that failed, so no fourth start; the smaller player keeps playing.
  follow({ type: 'Waves', zoom: 2.1 });
  expect([players.playing().length, starts.length]).toEqual([1, 3]);
});

test('a shader that begins after its layer is gone ends at once', async () => {
  const { players, starts, follow } = play();
  follow();
  players.follow(new Map(), { zoom: 1, panX: 0, panY: 0, viewport: { width: 1, height: 1 } });
  await starts[0].begin();
  expect(starts[0].dispose).toHaveBeenCalledOnce();
});
