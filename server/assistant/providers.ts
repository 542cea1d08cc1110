import Anthropic from '@anthropic-ai/sdk';
import OpenAI from 'openai';
import { z } from 'zod';
import { aiPlanSchema } from '#extensions/assistant';
import { boundedFetch } from './boundedFetch';
import { planInstructions } from './planInstructions';

export interface PlanRequest {
  readonly model: string;
  /** The asker's own key, for this one request. */
  readonly apiKey: string;
  readonly workspaceId?: string | undefined;
  readonly messages: readonly { readonly role: 'user' | 'assistant'; readonly content: string }[];
  readonly signal: AbortSignal;
}

export interface ProviderAnswer {
  /** The calls of the tool, each with a part of the plan, as a value or as text. */
  readonly plans: readonly unknown[];
  /** What the model said besides, or instead. */
  readonly words: string;
  /** The answer reached its greatest length, so something is missing. */
  readonly isCutOff: boolean;
}

/** Asks a provider for a plan at its own address, or at another one. */
type AskProvider = (address: string, request: PlanRequest) => Promise<ProviderAnswer>;

const tool = 'propose_plan';
const description = 'Proposes changes of the open composition to the user.';
// The page adds to which request the plan belongs, and checks all of it again.
const schema = z.toJSONSchema(aiPlanSchema.pick({ summary: true, operations: true }), { io: 'input' });
const mostTokens = 16_000;
const connection = { maxRetries: 0, fetch: boundedFetch };

export const providers: Readonly<Record<'openai' | 'anthropic', AskProvider>> = {
  async openai(address, { model, apiKey, messages, signal }) {
    // An organization or project in the server's own environment has nothing to do with the asker's key.
    const own = { apiKey, organization: null, project: null };
    const client = new OpenAI({ ...own, ...connection, ...(address && { baseURL: address }) });
    const { choices } = await client.chat.completions.create(
      {
        model,
        messages: [{ role: 'system', content: planInstructions }, ...messages],
        tools: [{ type: 'function', function: { name: tool, description, parameters: schema } }],
        tool_choice: { type: 'function', function: { name: tool } },
      },
      { signal },
    );
    const { message, finish_reason } = choices?.[0] ?? {};
    const calls = message?.tool_calls ?? [];
    return {
      plans: calls.flatMap((call) => (call.type === 'function' ? [call.function.arguments] : [])),
      words: message?.refusal ?? message?.content ?? '',
      isCutOff: finish_reason === 'length',
    };
  },

  async anthropic(address, { model, apiKey, workspaceId, messages, signal }) {
    const client = new Anthropic({ apiKey, ...connection, ...(address && { baseURL: address }) });
    const { content = [], stop_reason } = await client.messages.create(
      {
        model,
        max_tokens: mostTokens,
        system: planInstructions,
        messages: [...messages],
        tools: [{ name: tool, description, input_schema: { ...schema, type: 'object' } }],
        tool_choice: { type: 'tool', name: tool, disable_parallel_tool_use: true },
      },
      { signal, ...(workspaceId && { headers: { 'anthropic-workspace-id': workspaceId } }) },
    );
    return {
      plans: content.flatMap((block) => (block.type === 'tool_use' ? [block.input] : [])),
      words: content.flatMap((block) => (block.type === 'text' ? [block.text] : [])).join('\n'),
      isCutOff: stop_reason === 'max_tokens',
    };
  },
};
