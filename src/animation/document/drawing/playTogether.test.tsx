/*
 * Replays absences from the page by hand: a fake clock and a captured frame callback replace the
 * browser's, so each simulated frame runs exactly when the test calls it.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { playTogether } from './playTogether';

test('previews go on when the user comes back from another tab, however often', () => {
  let now = 0;
  let goOn: FrameRequestCallback = () => {};
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  vi.spyOn(window, 'requestAnimationFrame').mockImplementation((step) => {
    goOn = step;
    return 1;
  });
  onTestFinished(() => void vi.restoreAllMocks());
  const preview = { advance: vi.fn(), isWanted: () => false, standStill: vi.fn() };
  const stop = playTogether(preview);
  for (const secondsAway of [0, 60, 5, 600]) {
    now += secondsAway * 1000;
    document.dispatchEvent(new Event('visibilitychange'));
    preview.advance.mockClear();
    for (let frame = 0; frame < 20; frame++) {
      // Sixteen milliseconds count as quick, and the seventh such frame uses up the 100 of calm
      // time, so previews advance from the eighth.
      now += 16;
      goOn(now);
    }
    expect(preview.advance).toHaveBeenCalled();
  }
  expect(preview.standStill).not.toHaveBeenCalled();
  stop();
});
