/** What one filter asks of the browser. */
export interface FilterLoad {
  /** Milliseconds for a million pixels, as measured in Chromium without a graphics card. */
  time: number;
  /** The same for its pictures, which are painted over the whole box however little of it shows. */
  pictureTime: number;
  /** How far around each pixel it looks, in the filter's own units. */
  reach: number;
  /** The box that it fills. */
  width: number;
  height: number;
}

/** Reads from the markup of `layerEffectsToSvgFilter` what its filters will take, the innermost first. */
export function filterLoads(defs: string): FilterLoad[] {
  return Array.from(defs.matchAll(/<filter ([^>]*)>(.*?)<\/filter>/gs), ([, attributes, steps]) => ({
    ...lastResult(steps),
    width: numberOf(attributes, 'width'),
    height: numberOf(attributes, 'height'),
  }));
}

type Load = Pick<FilterLoad, 'time' | 'pictureTime' | 'reach'>;

/** A browser works out a result anew for every step that reads it. */
function lastResult(markup: string): Load {
  const results = new Map<string, Load>([
    ['SourceGraphic', untouched],
    ['SourceAlpha', untouched],
  ]);
  let last = untouched;
  for (const [step, tag] of markup.matchAll(stepForm)) {
    const inputs = Array.from(step.matchAll(/ in2?="([^"]*)"/g), ([, name]) => results.get(name) ?? last);
    if (!/ in="/.test(step)) inputs.push(last);
    last = {
      time: inputs.reduce((sum, { time }) => sum + time, stepTime(step, tag)),
      pictureTime: inputs.reduce((sum, { pictureTime }) => sum + pictureTime, tag === 'feImage' ? 15 : 0),
      reach: Math.max(...inputs.map(({ reach }) => reach)) + stepReach(step),
    };
    const [, name] = / result="([^"]*)"/.exec(step) ?? [];
    if (name) results.set(name, last);
  }
  return last;
}

const untouched: Load = { time: 0, pictureTime: 0, reach: 0 };

/** A step with the inputs that it names. What else stands in a step only describes it. */
const stepForm = /<feMerge\b.*?<\/feMerge>|<(fe(?!Func|MergeNode|\w*Light\b)\w+)[^>]*>/gs;

function stepTime(step: string, tag = 'feMerge'): number {
  return (stepTimes[tag] ?? 3) * (numberOf(step, 'numOctaves') || 1);
}

const stepTimes: Record<string, number> = {
  feGaussianBlur: 22,
  feMorphology: 35,
  feConvolveMatrix: 35,
  feTurbulence: 60,
  feDisplacementMap: 5,
  feDiffuseLighting: 10,
  feSpecularLighting: 10,
};

/** A blur looks three deviations far, a displacement half its scale. */
function stepReach(step: string): number {
  return 3 * numberOf(step, 'stdDeviation') + numberOf(step, 'radius') + numberOf(step, 'scale') / 2;
}

/** The largest number of an attribute; 0 without it. */
function numberOf(markup: string, attribute: string): number {
  const [, numbers = '0'] = new RegExp(` ${attribute}="([^"]*)"`).exec(markup) ?? [];
  return Math.max(...numbers.split(' ').map((number) => Math.abs(Number(number)) || 0));
}
