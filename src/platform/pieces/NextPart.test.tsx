/*
 * Checks NextPart with an observer whose callback the test calls itself, so that several changes
 * arrive in one call.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { NextPart } from './NextPart';

test('on a busy page, which hears of several changes at once, the last one loads the next part', async () => {
  const onLoad = vi.fn();
  let tell = (_: { isIntersecting: boolean }[]) => {};
  class BusyObserver {
    constructor(callback: typeof tell) {
      tell = callback;
    }
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', BusyObserver);
  await render(<NextPart text="Ещё" onLoad={onLoad} />);
  // The component has made its observer by now, so the global can go back while tell still reaches
  // its callback.
  vi.unstubAllGlobals();
  tell([{ isIntersecting: true }, { isIntersecting: false }]);
  expect(onLoad).not.toHaveBeenCalled();
  tell([{ isIntersecting: false }, { isIntersecting: true }]);
  expect(onLoad).toHaveBeenCalledOnce();
});
