import Anthropic from '@anthropic-ai/sdk';
import OpenAI from 'openai';
import { boundedFetch } from './boundedFetch';
import { planInstructions } from './planInstructions';
import { planTool } from './planTool';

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
  /** The model declined, and its words say why. */
  readonly isRefused: boolean;
  /** The answer reached its greatest length, so something is missing. */
  readonly isCutOff: boolean;
}

/** Asks a provider for a plan at its own address, or at another one. */
type AskProvider = (address: string, request: PlanRequest) => Promise<ProviderAnswer>;

const { name, description, schema } = planTool;
/** What a model thinks counts, too. */
const mostTokens = 32_000;
const connection = { maxRetries: 0, fetch: boundedFetch };

export const providers: Readonly<Record<'openai' | 'anthropic', AskProvider>> = {
  async openai(address, { model, apiKey, messages, signal }) {
    // An organization or project in the server's own environment has nothing to do with the asker's key.
    const own = { apiKey, organization: null, project: null };
    const client = new OpenAI({ ...own, ...connection, ...(address && { baseURL: address }) });
    const {
      output = [],
      error,
      incomplete_details,
    } = await client.responses.create(
      {
        model,
        instructions: planInstructions,
        input: [...messages],
        tools: [{ type: 'function', name, description, parameters: schema, strict: false }],
        tool_choice: { type: 'function', name },
        store: false,
      },
      { signal },
    );
    if (error) throw new OpenAI.APIError(undefined, error, undefined, undefined);
    const said = output.flatMap((item) => (item.type === 'message' ? item.content : []));
    return {
      plans: output.flatMap((item) => (item.type === 'function_call' ? [item.arguments] : [])),
      words: said.map((part) => (part.type === 'refusal' ? part.refusal : part.text)).join('\n'),
      isRefused: said.some(({ type }) => type === 'refusal'),
      isCutOff: incomplete_details?.reason === 'max_output_tokens',
    };
  },

  async anthropic(address, { model, apiKey, workspaceId, messages, signal }) {
    const client = new Anthropic({ apiKey, ...connection, ...(address && { baseURL: address }) });
    const answer = client.messages.stream(
      {
        model,
        max_tokens: mostTokens,
        system: planInstructions,
        messages: [...messages],
        tools: [{ name, description, input_schema: schema }],
        // Models that think first refuse to be told which tool they shall call.
        tool_choice: { type: 'auto', disable_parallel_tool_use: true },
      },
      { signal, ...(workspaceId && { headers: { 'anthropic-workspace-id': workspaceId } }) },
    );
    const { content, stop_reason, stop_details } = await answer.finalMessage();
    // What is refused halfway has the beginning of a plan.
    const isRefused = stop_reason === 'refusal';
    const said = content.flatMap((block) => (block.type === 'text' ? [block.text] : []));
    return {
      plans: isRefused ? [] : content.flatMap((block) => (block.type === 'tool_use' ? [block.input] : [])),
      words: [...said, stop_details?.explanation ?? []].flat().join('\n'),
      isRefused,
      isCutOff: stop_reason === 'max_tokens' || stop_reason === 'model_context_window_exceeded',
    };
  },
};
