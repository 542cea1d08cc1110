/*
 * Tests how heavy drawings share frames, both single ones put in turn and players that go on
 * together. No real painting is needed, since the cost is only declared.
 */
import { expect, test } from 'vitest';
import { countDrawing, drawInTurn } from './drawInTurn';
import { playTogether } from './playTogether';

/** Drawn in a moment, and then painted for a second. */
const drawHeavily = () => countDrawing(1, 2500);

test('what is quickly drawn but slowly painted comes one after another, each once the last has been shown', async () => {
  const drawn: number[] = [];
  for (const card of [1, 2, 3])
    drawInTurn({}, () => {
      drawHeavily();
      drawn.push(card);
    });
  await new Promise(requestAnimationFrame);
  // The first drawing counts 1 + 2500 / 20 = 126, far above the frame's share of 8, so the other
  // two wait.
  expect(drawn).toEqual([1]);
  await expect.poll(() => drawn).toEqual([1, 2, 3]);
});

test('pictures that are slowly painted play by turns, and none falls behind', async () => {
  const times = [0, 0, 0];
  const drawn: { card: number; frame: unknown }[] = [];
  const endings = times.map((_, card) =>
    playTogether({
      advance(passed, mayDraw) {
        times[card] += passed;
        if (!mayDraw) return;
        drawHeavily();
        drawn.push({ card, frame: document.timeline.currentTime });
      },
      isWanted: () => false,
      standStill() {},
    }),
  );
  await expect.poll(() => new Set(drawn.map(({ card }) => card)).size).toBe(3);
  for (const end of endings) end();
  expect(new Set(drawn.map(({ frame }) => frame)).size).toBe(drawn.length);
  // Time passes for a card also in frames where it may not draw.
  expect(new Set(times).size).toBe(1);
});
