import { isRecord } from '#basics';
import { lottieImportLimits } from './lottieImportLimits';

/** Refuses a value that is too big or too deep to be read, or that has names with a meaning of their own in JavaScript. */
export function checkJsonStructure(document: unknown): void {
  const { nodes: mostNodes, depth: deepest } = lottieImportLimits;
  let nodes = 0;

  function check(value: unknown, depth: number): void {
    if (++nodes > mostNodes) throw new Error('Структура Lottie превышает безопасный размер.');
    if (depth > deepest) throw new Error('Структура Lottie превышает безопасный размер или вложенность.');
    if (Array.isArray(value)) for (const part of value) check(part, depth + 1);
    else if (isRecord(value))
      for (const name in value) {
        if (reservedNames.has(name)) throw new Error('Недопустимое поле в JSON Lottie.');
        check(value[name], depth + 1);
      }
  }

  check(document, 0);
}

const reservedNames = new Set(['__proto__', 'prototype', 'constructor']);
