import { withoutReferences } from '#svg';

/** Whether a filter value is made of few, known and moderate steps, so that drawing it takes no noticeable time. */
export function isSafeCssFilter(value: string): boolean {
  if (thirteenBrackets.test(value)) return false;
  const steps = withoutReferences(value).trim();
  if (steps.length > 2000 || unknownFunction.test(steps) || unknownUnit.test(steps)) return false;
  const numbers = steps.match(/[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?/gi) ?? [];
  return numbers.every((number) => Math.abs(Number(number)) <= 360);
}

const thirteenBrackets = /(?:\([^(]*){13}/;

const functions = 'blur|brightness|contrast|grayscale|hue-rotate|invert|opacity|saturate|sepia|drop-shadow|rgba?|hsla?';
const unknownFunction = new RegExp(String.raw`(?<![a-z-])(?!(?:${functions})\s*\()[a-z-]+\s*\(`, 'i');

/** "e" is the exponent's letter. */
const units = 'px|deg|rad|grad|turn|e';
const unknownUnit = new RegExp(String.raw`[\d.]\s*(?!(?:${units})(?![a-z]))[a-z]`, 'i');
