import { cutName } from '#basics';
import { askServer, serverOrigin, withTimeLimit } from '#platform';
import type { AiPlan } from '../plan/AiPlan';
import { parseAiPlan } from '../plan/parseAiPlan';
import type { AiRequestSnapshot } from './buildAiContext';

export const aiProviders = { openai: 'OpenAI', anthropic: 'Anthropic' } as const;

export type AiProvider = keyof typeof aiProviders;

/** Any other model can be typed as well. */
export const aiModelSuggestions: Readonly<Record<AiProvider, readonly string[]>> = {
  openai: ['gpt-6.2-sol', 'gpt-6.2-astra', 'gpt-6.1-terra', 'gpt-6-luna'],
  anthropic: ['claude-sonnet-5-6', 'claude-opus-5-6', 'claude-haiku-5-5'],
};

export interface AiMessage {
  readonly role: 'user' | 'assistant';
  readonly text: string;
}

export interface AiRequest {
  readonly provider: AiProvider;
  readonly model: string;
  /** The user's own. It is part of this one request, and neither stored nor shown anywhere. */
  readonly apiKey: string;
  readonly workspaceId?: string;
  readonly prompt: string;
  readonly history: readonly AiMessage[];
  readonly snapshot: AiRequestSnapshot;
}

/** How long a plan may take: models think first, and what is given up may be paid for all the same. */
export const planTimeMs = 5 * 60_000;

/** Asks the server for a plan. A signal that aborts ends the provider's work, too. */
export async function requestAiPlan(request: AiRequest, signal: AbortSignal): Promise<AiPlan> {
  throwIfCancelled(signal);
  if (!isPrivateWay(serverOrigin() || location.origin))
    throw new Error('Для отправки ключа ИИ нужен HTTPS-сервер или localhost.');
  const answer = await withTimeLimit(
    planTimeMs,
    'Сервер не ответил вовремя. Повторите действие.',
    (limited) =>
      askServer('POST /api/ai/project/plan', { body: bodyOf(request), signal: limited, shellTimeMs: planTimeMs }),
    signal,
  );
  throwIfCancelled(signal);
  if (answer && 'refusal' in answer) {
    const { error, ...told } = answer.refusal;
    throw Object.assign(new Error(error), told);
  }
  return parseAiPlan(answer?.plan);
}

function bodyOf({ provider, model, apiKey, workspaceId = '', prompt, history, snapshot }: AiRequest) {
  const workspace = provider === 'anthropic' ? workspaceId.trim() : '';
  return {
    provider,
    model: model.trim(),
    apiKey: apiKey.trim(),
    ...(workspace && { workspaceId: workspace }),
    prompt: prompt.trim(),
    history: history.slice(-12).map(({ role, text }) => ({ role, text: cutName(text, 1000) })),
    context: snapshot.context,
  };
}

/** Nobody on the way may read the key. */
function isPrivateWay(address: string): boolean {
  const { protocol, hostname } = new URL(address);
  if (protocol === 'https:') return true;
  return protocol === 'http:' && (hostname === 'localhost' || hostname === '[::1]' || /^127\.[\d.]+$/.test(hostname));
}

function throwIfCancelled(signal: AbortSignal): void {
  if (signal.aborted) throw new DOMException('Запрос отменён.', 'AbortError');
}

export function explainAiServerError(message: string): string {
  return /api endpoint not found/i.test(message)
    ? 'Сервер не поддерживает /api/ai/project/plan. Обновите сервер студии.'
    : message;
}

/** The text without the user's key, which a provider may repeat when it refuses it. */
export function withoutKey(text: string, apiKey: string): string {
  const key = apiKey.trim();
  return key ? text.replaceAll(key, '•••') : text;
}
