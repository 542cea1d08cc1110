import { isRecord } from '#basics';

/**
 * The plan in what a model answered, as it was meant: models write lists as text, leave them out when they only ask something, repeat the ids of keys that
 * they were shown, and say null where nothing shall stand. Nothing else is forgiven: the page checks all of it strictly.
 */
export function readPlan(answer: unknown): object | undefined {
  const plan = typeof answer === 'string' ? readText(answer) : answer;
  if (!isRecord(plan)) return undefined;
  const given = plan.operations ?? (typeof plan.summary === 'string' ? [] : undefined);
  const operations = typeof given === 'string' ? readText(given) : given;
  return Array.isArray(operations) ? { ...plan, operations: operations.map(asMeant) } : plan;
}

/** The plan that stands among a model's words, in place of a call. */
export function planInWords(words: string): object | undefined {
  const plan = readPlan(words.slice(words.indexOf('{'), words.lastIndexOf('}') + 1));
  return Array.isArray(Object(plan).operations) ? plan : undefined;
}

/** An answer that was cut off has no plan. */
function readText(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

function asMeant(operation: unknown): unknown {
  const meant = withoutNulls(operation);
  if (!isRecord(meant) || !Array.isArray(meant.keys)) return meant;
  return { ...meant, keys: meant.keys.map((key) => (isRecord(key) ? withoutId(key) : key)) };
}

export function withoutId({ id: _, ...key }: { readonly id?: unknown }): object {
  return key;
}

function withoutNulls(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutNulls);
  if (!isRecord(value)) return value;
  const fields = Object.entries(value).filter(([, field]) => field !== null);
  return Object.fromEntries(fields.map(([name, field]) => [name, withoutNulls(field)]));
}
