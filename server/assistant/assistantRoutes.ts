import { z } from 'zod';
import { cutName } from '#basics';
import { aiContextSchema, aiLimits, planTimeMs, withoutKey } from '#extensions/assistant';
import { orLate } from '../answers/LateAnswer';
import { Refusal } from '../answers/Refusal';
import { forEveryone } from '../answers/Route';
import type { Settings } from '../settings';
import { describeContext } from './describeContext';
import { type PlanRequest, type ProviderAnswer, providers } from './providers';
import { planInWords, readPlan } from './readPlan';

const line = (longest: number) => z.string().trim().min(1).max(longest);

const planRequest = z.strictObject({
  provider: z.enum(['openai', 'anthropic']),
  model: line(200),
  apiKey: line(1000),
  workspaceId: line(200).optional(),
  prompt: line(20_000),
  history: z.array(z.strictObject({ role: z.enum(['user', 'assistant']), text: z.string().max(1000) })).max(12),
  context: aiContextSchema,
});

type Addresses = Pick<Settings, 'openaiAddress' | 'anthropicAddress'>;

/** Passes a request for a plan on to the provider that the user has chosen, with the user's own key. Nothing of it is kept. */
export function assistantRoutes(addresses: Addresses) {
  return [
    forEveryone('POST /api/ai/project/plan', { body: planRequest, bodySize: 512 * 1024 }, ({ body, signal }) =>
      orLate(makePlan(addresses, body, signal)),
    ),
  ];
}

async function makePlan(addresses: Addresses, request: z.infer<typeof planRequest>, signal: AbortSignal) {
  const { provider, prompt, history, context, ...options } = request;
  checkSigns(options);
  // The page sends the end of a conversation, but providers want the user to begin.
  const begin = history.findIndex(({ role }) => role === 'user');
  const said = begin < 0 ? [] : history.slice(begin).filter(({ text }) => text.trim());
  const messages = [
    ...said.map(({ role, text }) => ({ role, content: text })),
    { role: 'user' as const, content: `${prompt}\n\nThe open composition:\n${describeContext(context)}` },
  ];
  // Nobody waits any longer, and what goes on is paid for.
  const limit = AbortSignal.timeout(planTimeMs - tellingMs);
  const ends = AbortSignal.any([signal, limit]);
  const answer = await providers[provider](addresses[`${provider}Address`], {
    ...options,
    messages,
    signal: ends,
  }).catch((failure) => {
    if (limit.aborted)
      throw new Refusal(504, 'ИИ думал слишком долго. Попросите о меньшем или выберите модель побыстрее.');
    throw refusalOf(failure, options.apiKey);
  });
  const plan = planOf(answer, options.apiKey);
  const { requestId, projectId, compositionId, projectFingerprint } = context;
  return { plan: { ...plan, version: 1, requestId, projectId, compositionId, projectFingerprint } };
}

/** For the page to hear why there is no plan before it gives up itself. */
const tellingMs = 5000;

/** Keys are copied and typed by hand: a letter of another alphabet looks right, and can't even be sent. */
function checkSigns({ apiKey, workspaceId = '' }: Pick<PlanRequest, 'apiKey' | 'workspaceId'>): void {
  if (otherSigns.test(apiKey))
    throw new Refusal(
      400,
      'В API-ключе есть знаки, которых в ключах не бывает, например русские буквы или пробелы. Скопируйте ключ заново.',
      'ai-connection',
    );
  if (otherSigns.test(workspaceId))
    throw new Refusal(
      400,
      'В Workspace ID есть знаки, которых в нём не бывает. Скопируйте его заново.',
      'ai-connection',
    );
}

/** Those that an English keyboard doesn't have, and blanks. */
const otherSigns = /[^!-~]/;

/** What the user reads where a provider has given no answer. */
function refusalOf(failure: unknown, apiKey: string): Refusal {
  const { status, error, cause } = Object(failure);
  // What goes wrong in the middle of an answer comes wrapped.
  const refusal = [failure, cause].find((each) => each instanceof Refusal);
  if (refusal) return refusal;
  if (failure instanceof Error && status === undefined && !error)
    return new Refusal(502, 'Сервер не дозвонился до провайдера ИИ. Повторите запрос позже.');
  const code = [401, 403, 404].includes(status) ? 'ai-connection' : undefined;
  return new Refusal(502, `Провайдер ИИ не ответил: ${reasonOf(failure, apiKey)}`, code);
}

/** The plan of an answer, also where the model sent it in several parts. One that only says or asks something is a plan that changes nothing. */
function planOf({ plans, words, isRefused, isCutOff }: ProviderAnswer, apiKey: string): object {
  if (isCutOff) throw new Refusal(502, 'План не поместился в один ответ провайдера ИИ. Попросите о меньшем.');
  const called = plans.flatMap((part) => readPlan(part) ?? []);
  const parts = called.length ? called : [planInWords(words) ?? []].flat();
  const isAnswer = !plans.length && !isRefused && !words.includes('"operations"');
  if (!parts.length && words.trim() && isAnswer)
    return { summary: cutName(withoutKey(words, apiKey).trim(), aiLimits.summary), operations: [] };
  if (!parts.length && words.trim()) throw new Refusal(502, `ИИ ответил без плана: ${reasonOf(words, apiKey)}`);
  if (!parts.length) throw new Refusal(502, 'Провайдер ИИ ответил без плана. Повторите запрос.');
  const operations = parts.map((part) => Reflect.get(part, 'operations'));
  return parts.length > 1 && operations.every(Array.isArray)
    ? { ...parts[0], operations: operations.flat() }
    : parts[0];
}

/** Providers like to repeat the key that they refuse, and what stands before them answers with whole pages. */
function reasonOf(failure: unknown, apiKey: string): string {
  const message = failure instanceof Error ? failure.message : String(failure);
  const words = withoutKey(message, apiKey).slice(0, 10_000);
  return words
    .replace(/<(style|script).*?<\/\1>|<[^>]*>|\s+/gis, ' ')
    .replace(/\((error_code|request_id|path): [^)]*\)/g, '')
    .trim()
    .slice(0, 500);
}
