import type { EffectValues } from '../EffectFilter';
import { filterMarkup, filterMerge } from '../filterBlocks';
import { unitVector } from '../unitVector';

/**
 * A blur along one direction. Each level is the mean of two copies of the level before, moved apart twice as far, so seven levels make 128 copies.
 * They are spread over several filters, for within one filter Chromium works out a level again for each of its two readers.
 */
export function directionalSmearPasses(values: EffectValues): string[] {
  const levels = smearShifts(values).map(smearLevel);
  const passes: string[] = [];
  for (let first = 0; first < levels.length; first += levelsPerPass) {
    const pass = levels.slice(first, first + levelsPerPass).join('');
    passes.push(filterMerge(['SourceGraphic'], levelInput(first)) + pass);
  }
  return passes;
}

const levelsPerPass = 3;

/** How far the smear spreads, in whole pixels along the axis where it spreads more. */
export function directionalSmearReach(values: EffectValues): number {
  const reach = [0, 0];
  for (const [x, y] of smearShifts(values)) {
    reach[0] += Math.ceil(Math.abs(x));
    reach[1] += Math.ceil(Math.abs(y));
  }
  return Math.max(...reach);
}

type Shift = [x: number, y: number];

/** How far each level moves its copies to both sides; together half the smear's length. */
function smearShifts({ numbers: { length, angle } }: EffectValues): Shift[] {
  const [x, y] = unitVector(((angle % 180) + 180) % 180);
  const count = Math.min(7, Math.max(1, Math.ceil(Math.log2(length + 1))));
  return Array.from({ length: count }, (_, level) => {
    const distance = (length * 2 ** level) / (2 * (2 ** count - 1));
    return [eightDecimals(distance * x), eightDecimals(distance * y)];
  });
}

/** Takes away the traces that a sine of 180° leaves, so that upright and level smears move along one axis alone. */
function eightDecimals(value: number): number {
  return Number(value.toFixed(8));
}

function smearLevel([x, y]: Shift, level: number): string {
  const [left, right] = [`smearLeft${level}`, `smearRight${level}`];
  return (
    moved(levelInput(level), [-x, -y], left) +
    moved(levelInput(level), [x, y], right) +
    `<feComposite in="${left}" in2="${right}" operator="arithmetic" k2="0.5" k3="0.5" result="smearMean${level}"/>`
  );
}

function levelInput(level: number): string {
  return level === 0 ? 'smearSource' : `smearMean${level - 1}`;
}

/** Moves an input by whole pixels and then by the rest, which a kernel shares out among four neighbours. */
function moved(input: string, [x, y]: Shift, result: string): string {
  const [wholeX, wholeY] = [Math.floor(x), Math.floor(y)];
  const [restX, restY] = [x - wholeX, y - wholeY];
  const offset = (name: string) => svg`<feOffset in="${input}" dx="${wholeX}" dy="${wholeY}" result="${name}"/>`;
  if (restX === 0 && restY === 0) return offset(result);
  const shares = [(1 - restX) * (1 - restY), restX * (1 - restY), (1 - restX) * restY, restX * restY];
  const kernel = [0, 0, 0, 0, shares[0], shares[1], 0, shares[2], shares[3]];
  return (
    offset(`${result}Integer`) +
    svg`<feConvolveMatrix in="${result}Integer" order="3" kernelMatrix="${kernel}" divisor="1" targetX="1" targetY="1" edgeMode="none" preserveAlpha="false" result="${result}"/>`
  );
}

const svg = filterMarkup(8);
