import { type PreservedSvgElement, withoutReferences } from '#svg';
import type { DrawingTime } from './DrawingTime';

/** What the functions of a `filter` value take, like `blur(4px)`. */
export function filterFunctionsTime(value: string): DrawingTime {
  const functions = withoutReferences(value);
  const blurs = functions.match(/blur\(|shadow\(/gi)?.length ?? 0;
  const lengths = functions.match(/[\d.][\d.e+-]*(?=px)/gi)?.map((length) => Number.parseFloat(length) || 0) ?? [];
  return timeWithReach(functions.split('(').length - 1 + 3 * blurs, Math.max(0, ...lengths) * blurs);
}

/** What the steps of a `filter` element take. */
export function filterStepsTime({ children }: PreservedSvgElement): DrawingTime {
  const steps = children.filter((child) => typeof child !== 'string');
  let time = 1.5 + pathsToSources(steps) * 0.005;
  let reach = 0;
  for (const { tag, attrs } of steps) {
    time += (stepTimes[tag] ?? 0.5) * largest(attrs.numOctaves, 1) * (largest(attrs.order, 3) / 3) ** 2;
    reach += largest(attrs.stdDeviation, 0) + largest(attrs.radius, 0) + largest(attrs.scale, 0);
  }
  return timeWithReach(time, reach);
}

function timeWithReach(filterTime: number, reach: number): DrawingTime {
  return { time: 0, filterTime, reachTime: (filterTime * reach) / 20 };
}

const stepTimes: Record<string, number> = {
  feGaussianBlur: 4,
  feDropShadow: 6,
  feMorphology: 50,
  feConvolveMatrix: 27,
  feTurbulence: 10,
  feDisplacementMap: 15,
  feDiffuseLighting: 15,
  feSpecularLighting: 15,
};

/** The larger of the one or two numbers that a setting may have. */
function largest(setting: string | undefined, absent: number): number {
  const numbers = setting?.trim().split(/[\s,]+/, 2) ?? [absent];
  return Math.max(...numbers.map((number) => Math.abs(Number(number)) || 0));
}

/** A browser follows every path from the result back to the sources, and a step that uses one result twice doubles them. */
function pathsToSources(steps: PreservedSvgElement[]): number {
  const results = new Map<string, number>();
  let last = 0;
  for (const { tag, attrs, children } of steps) {
    const merged = children.map((child) => (typeof child === 'string' ? undefined : child.attrs.in));
    const inputs = tag === 'feMerge' ? merged : (inputSettings[tag] ?? ['in']).map((setting) => attrs[setting]);
    last = inputs.reduce((sum, input = '') => sum + (sources.get(input) ?? results.get(input) ?? last), 1);
    if (attrs.result) results.set(attrs.result, last);
  }
  return last;
}

const sources = new Map([
  ['SourceGraphic', 0],
  ['SourceAlpha', 0],
]);

const inputSettings: Record<string, string[]> = {
  feFlood: [],
  feTurbulence: [],
  feImage: [],
  feDropShadow: ['in', 'in'],
  feBlend: ['in', 'in2'],
  feComposite: ['in', 'in2'],
  feDisplacementMap: ['in', 'in2'],
};
