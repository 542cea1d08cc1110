import { projectLimits } from '#animation/document';
import { isPicture, referenceLength } from '../pictures/pictureReferences';
import { forbiddenKeyNames, isPlainRecord } from './plainRecords';
import { rejectCollaborationInput } from './refusals';
import type { JsonBudget } from './sharedLimits';

const plainBudget: JsonBudget = { bytes: projectLimits.bytes, values: 1_000_000, levels: 64 };

/** What a value takes: bytes of its compact JSON text (estimated), values within it, and levels below it. */
interface Cost {
  length: number;
  values: number;
  levels: number;
}

/**
 * Refuses what is no plain JSON, or more of it than people may send each other. A number counts the bytes of its text alone.
 * The first excess ends the search, so a value of any size costs no more than the budget.
 */
export function checkJsonBudget(value: unknown, budget: number | JsonBudget = plainBudget): void {
  const {
    bytes: limit,
    values: mostValues,
    levels: deepest,
    hasReferences = false,
  } = typeof budget === 'number' ? { ...plainBudget, bytes: budget } : budget;
  const costs = hasReferences ? costsWithReferences : costsWithPictures;
  let length = 0;
  let values = 0;
  const open = new Set<object>();

  function spend(bytes: number): void {
    length += bytes;
    if (length > limit) rejectCollaborationInput('превышен размер JSON');
  }

  /** Returns how many levels lie below the value. */
  function visit(value: unknown, depth: number): number {
    values++;
    if (values > mostValues || depth > deepest) rejectCollaborationInput('превышена сложность JSON');
    if (value === null || typeof value === 'boolean') spend(5);
    else if (typeof value === 'number') {
      if (!Number.isFinite(value)) rejectCollaborationInput('нечисловое значение');
      spend(String(value).length);
    } else if (typeof value === 'string') spend(textLength(value, limit - length));
    else if (Array.isArray(value) || isPlainRecord(value)) return visitContainer(value, depth);
    else rejectCollaborationInput('значение не является JSON');
    return 0;
  }

  function visitContainer(container: object, depth: number): number {
    if (open.has(container)) rejectCollaborationInput('циклическое значение');
    const known = costs.get(container);
    if (
      known &&
      length + known.length <= limit &&
      values + known.values <= mostValues &&
      depth + known.levels <= deepest
    ) {
      length += known.length;
      values += known.values;
      return known.levels;
    }
    const before = { length, values };
    open.add(container);
    spend(2);
    const levels = Array.isArray(container) ? visitElements(container, depth) : visitFields(container, depth);
    open.delete(container);
    const cost = { length: length - before.length, values: values - before.values, levels };
    if (cost.length > worthRemembering) costs.set(container, cost);
    return levels;
  }

  function visitElements(elements: readonly unknown[], depth: number): number {
    let levels = 0;
    for (let k = 0; k < elements.length; k++) {
      if (!Object.hasOwn(elements, k)) rejectCollaborationInput('разреженный массив');
      levels = Math.max(levels, 1 + visit(elements[k], depth + 1));
      spend(1);
    }
    return levels;
  }

  function visitFields(record: object, depth: number): number {
    let levels = 0;
    // One after another: asking for all at once takes seconds where there are hundreds of thousands.
    for (const field of Object.getOwnPropertyNames(record)) {
      const property = Object.getOwnPropertyDescriptor(record, field);
      if (!property?.enumerable) continue;
      if (forbiddenKeyNames.has(field)) rejectCollaborationInput('запрещённое имя поля');
      if (!('value' in property)) rejectCollaborationInput('JSON не может содержать getters');
      visit(field, depth + 1);
      if (hasReferences && isPicture(field, property.value)) spend(referenceLength);
      else levels = Math.max(levels, 1 + visit(property.value, depth + 1));
      spend(2);
    }
    return levels;
  }

  visit(value, 0);
}

/** Projects never change in place, so what was counted once stays true; small values are counted faster than found. */
const costsWithPictures = new WeakMap<object, Cost>();
const costsWithReferences = new WeakMap<object, Cost>();
const worthRemembering = 1000;

/** Bytes of the text in JSON and UTF-8. Counting ends beyond `most`. */
function textLength(text: string, most: number): number {
  let length = 2;
  for (let k = 0; k < text.length && length <= most; k++) {
    const unit = text.charCodeAt(k);
    if (unit < 32) length += 6;
    else if (unit === quotationMark || unit === backslash) length += 2;
    else if (unit < 128) length += 1;
    else if (unit < 2048) length += 2;
    else if (!isSurrogate(unit)) length += 3;
    else if (unit < firstLowSurrogate && isLowSurrogate(text.charCodeAt(k + 1))) {
      length += 4;
      k++;
    } else length += 6;
  }
  return length;
}

const quotationMark = 34;
const backslash = 92;
const firstLowSurrogate = 0xdc00;
const isSurrogate = (unit: number) => unit >= 0xd800 && unit <= 0xdfff;
const isLowSurrogate = (unit: number) => unit >= firstLowSurrogate && unit <= 0xdfff;
