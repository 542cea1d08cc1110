import { z } from 'zod';
import { aiContextSchema, withoutKey } from '#extensions/assistant';
import { Refusal } from '../answers/Refusal';
import { forEveryone } from '../answers/Route';
import type { Settings } from '../settings';
import { type ProviderAnswer, providers } from './providers';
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

/** Passes a request for a plan on to the provider that the user has chosen, with the user's own key. Nothing of it is kept. */
export function assistantRoutes(addresses: Pick<Settings, 'openaiAddress' | 'anthropicAddress'>) {
  return [
    forEveryone('POST /api/ai/project/plan', { body: planRequest, bodySize: 512 * 1024 }, async ({ body, signal }) => {
      const { provider, prompt, history, context, ...options } = body;
      // The page sends the end of a conversation, but providers want the user to begin.
      const begin = history.findIndex(({ role }) => role === 'user');
      const said = begin < 0 ? [] : history.slice(begin).filter(({ text }) => text.trim());
      const messages = [
        ...said.map(({ role, text }) => ({ role, content: text })),
        { role: 'user' as const, content: `${prompt}\n\nThe open composition:\n${JSON.stringify(context)}` },
      ];
      let answer: ProviderAnswer;
      try {
        answer = await providers[provider](addresses[`${provider}Address`], { ...options, messages, signal });
      } catch (failure) {
        if (failure instanceof Refusal) throw failure;
        const { status } = Object(failure);
        if (failure instanceof Error && status === undefined)
          throw new Refusal(502, 'Сервер не дозвонился до провайдера ИИ. Повторите запрос позже.');
        const code = [401, 403, 404].includes(status) ? 'ai-connection' : undefined;
        throw new Refusal(502, `Провайдер ИИ не ответил: ${reasonOf(failure, options.apiKey)}`, code);
      }
      const plan = planOf(answer, options.apiKey);
      const { requestId, projectId, compositionId, projectFingerprint } = context;
      return { plan: { ...plan, version: 1, requestId, projectId, compositionId, projectFingerprint } };
    }),
  ];
}

/** The plan of an answer, also where the model sent it in several parts. */
function planOf({ plans, words, isCutOff }: ProviderAnswer, apiKey: string): object {
  if (isCutOff) throw new Refusal(502, 'План не поместился в один ответ провайдера ИИ. Попросите о меньшем.');
  const called = plans.flatMap((part) => readPlan(part) ?? []);
  const parts = called.length ? called : [planInWords(words) ?? []].flat();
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
    .replace(/\(path: [^)]*\)/g, '')
    .trim()
    .slice(0, 500);
}
