/*
 * Takes the server's answer through a size limit, JSON parsing, the plan schema and a limit on
 * keys, and throws at the first that fails. The plan is returned only after the last check, so a
 * caller gets a whole plan or an error. No state is kept between calls.
 */
import { utf8Length } from '#basics';
import { type AiPlan, aiPlanSchema } from './AiPlan';
import { aiLimits } from './planValues';

const tooLarge = 'Ответ ИИ слишком большой.';

/** Reads the server's plan, as text or as a value, or says why nothing of it can be applied. */
export function parseAiPlan(input: unknown): AiPlan {
  // The UTF-16 length never exceeds the UTF-8 byte count, so oversized text is refused before the
  // cost of parsing it.
  if (typeof input === 'string' && input.length > aiLimits.response) throw new Error(tooLarge);
  const value = typeof input === 'string' ? parseText(input) : input;
  // Here bytes count: a string of 200,000 Cyrillic letters passes the length check but takes about
  // 400,000 bytes.
  if (jsonByteSize(value) > aiLimits.response) throw new Error(tooLarge);
  const { data, error } = aiPlanSchema.safeParse(value);
  if (!data) {
    // A fault of the plan as a whole has an empty path, hence the message without a place.
    const place = error.issues[0].path.join('.');
    throw new Error(
      place
        ? `ИИ предложил неизвестную команду или недопустимые параметры (${place}). Изменения не применены.`
        : 'ИИ предложил неизвестную команду или недопустимые параметры. Изменения не применены.',
    );
  }
  checkAiKeyBudget(countPlanKeys(data));
  return data;
}

function parseText(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    throw new Error('ИИ вернул некорректный JSON. Изменения не применены.');
  }
}

/** Bytes of the value's JSON text. */
export function jsonByteSize(value: unknown): number {
  // JSON.stringify returns undefined for undefined, which then counts as 0 bytes.
  return utf8Length(JSON.stringify(value) ?? '');
}

/** Keys that the plan itself brings. */
export function countPlanKeys({ operations }: AiPlan): number {
  return operations.reduce((sum, operation) => sum + ('keys' in operation ? operation.keys.length : 0), 0);
}

export function checkAiKeyBudget(count: number): void {
  // The limit itself is allowed: 1000 keys pass, 1001 throw.
  if (count > aiLimits.keys)
    throw new Error('ИИ предложил слишком много ключевых кадров. Уменьшите число слоёв или повторов.');
}
