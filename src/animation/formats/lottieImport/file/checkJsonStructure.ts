import { lottieImportLimits } from '../lottieImportLimits';

/** Refuses a value that is too big or too deep to be read, or that has names with a meaning of their own in JavaScript. */
export function checkJsonStructure(document: unknown): void {
  let nodes = 1;
  let level = [document].filter(isObject);
  for (let depth = 0; level.length; depth++) {
    const next: object[] = [];
    for (const value of level) {
      if (!Array.isArray(value)) for (const name in value) if (reservedNames.has(name)) throw new Error(reserved);
      const children: unknown[] = Array.isArray(value) ? value : Object.values(value);
      nodes += children.length;
      if (nodes > lottieImportLimits.nodes) throw new Error('Структура Lottie превышает безопасный размер.');
      if (children.length && depth >= lottieImportLimits.depth)
        throw new Error('Структура Lottie превышает безопасный размер или вложенность.');
      for (const child of children) if (isObject(child)) next.push(child);
    }
    level = next;
  }
}

function isObject(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}

const reserved = 'Недопустимое поле в JSON Lottie.';
const reservedNames = new Set(['__proto__', 'prototype', 'constructor']);
