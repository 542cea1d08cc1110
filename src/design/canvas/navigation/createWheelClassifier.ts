import { clamp } from '#basics';

/** What a turn of the wheel asks for. */
export type WheelIntent =
  | { readonly kind: 'pan' /** Screen pixels. */; readonly dx: number; readonly dy: number }
  | { readonly kind: 'zoom'; readonly scale: number };

/** The parts of a wheel event that count. Older browsers tell of whole notches by the legacy deltas. */
export type WheelTurn = Pick<
  WheelEvent,
  'deltaX' | 'deltaY' | 'deltaMode' | 'ctrlKey' | 'metaKey' | 'shiftKey' | 'timeStamp'
> & { readonly wheelDeltaX?: number; readonly wheelDeltaY?: number };

type Delta = readonly [x: number, y: number];

type Platform = 'mac' | 'windows' | 'other';

/** Tells pans from zooms, for wheels and trackpads alike. Windows' wheels turn in notches, of which several in a row reach further each. */
export function createWheelClassifier(platform = currentPlatform()): (turn: WheelTurn) => WheelIntent {
  let last = { at: Number.NEGATIVE_INFINITY, signX: 0, signY: 0, step: firstStep };

  /** How far a notch reaches, in pixels. */
  function scaledNotch([x, y]: Delta, at: number, limit: number): Delta {
    const [signX, signY] = [Math.sign(x), Math.sign(y)];
    const followsOn = at - last.at < 50 && signX === last.signX && signY === last.signY;
    last = { at, signX, signY, step: followsOn ? Math.min(last.step * 2.5, longestPan) : firstStep };
    return shortened([x * last.step, y * last.step], limit);
  }

  return (turn) => {
    const isZoom = turn.ctrlKey || turn.metaKey;
    const pixels = pixelsOf(turn);
    // Elsewhere, too, one notch is no pinch: it would zoom fourfold.
    const hasNotches = platform === 'windows' || (platform === 'other' && isZoom);
    const notch = hasNotches ? notchOf(turn, pixels) : undefined;
    const [dx, dy] = notch ? scaledNotch(notch, turn.timeStamp, isZoom ? 40 : longestPan) : pixels;
    if (isZoom) {
      const sensitivity = turn.ctrlKey && !notch ? Math.LN2 / 50 : 0.005;
      const exponent = clamp(-dy * sensitivity, -Math.LN10, Math.LN10);
      return { kind: 'zoom', scale: Math.exp(exponent) };
    }
    const isSideways = turn.shiftKey && Math.abs(dx) < Math.abs(dy);
    const [x, y] = shortened(isSideways ? [2 * dy, 0] : [2 * dx, 2 * dy], longestPan);
    return { kind: 'pan', dx: x, dy: y };
  };
}

/** Pixels for the first notch. */
const firstStep = 8;
const longestPan = 120;

/** Pixels of a line and of a page. */
const modeFactors = [1, 40, 800];

function pixelsOf({ deltaX, deltaY, deltaMode }: WheelTurn): Delta {
  const factor = modeFactors[deltaMode] ?? 1;
  return [deltaX * factor, deltaY * factor];
}

/** The turn in notches; nothing for a trackpad's. */
function notchOf({ deltaX, deltaY, wheelDeltaX, wheelDeltaY }: WheelTurn, pixels: Delta): Delta | undefined {
  if (!Number.isInteger(deltaX) || !Number.isInteger(deltaY)) return;
  const isLegacy = wheelDeltaX !== undefined && wheelDeltaY !== undefined;
  const [x, y] = isLegacy ? [-wheelDeltaX, -wheelDeltaY] : pixels;
  return Math.abs(x) < 99 && Math.abs(y) < 99 ? undefined : [x / 120, y / 120];
}

function shortened([x, y]: Delta, limit: number): Delta {
  const factor = Math.min(1, limit / (Math.hypot(x, y) || 1));
  return [x * factor, y * factor];
}

function currentPlatform(): Platform {
  const name = typeof navigator === 'undefined' ? '' : navigator.platform;
  if (/mac|iphone|ipad|ipod/i.test(name)) return 'mac';
  return /win/i.test(name) ? 'windows' : 'other';
}
