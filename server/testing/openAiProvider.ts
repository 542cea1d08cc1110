import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface ProviderCall {
  headers: Record<string, unknown>;
  body: { tools: unknown[]; tool_choice: { type: string }; stream?: boolean };
  /** What the user and the model have said, the newest last. */
  said: string[];
  hasEnded: boolean;
}

/** An AI provider on this machine. Where `answer` gives nothing, the asker waits for ever; where they want it in parts, they get it so. */
export async function openAiProvider(
  answer: (call: ProviderCall) => { status?: number; body: object } | undefined,
): Promise<{ address: string; calls: ProviderCall[]; close(): void }> {
  const calls: ProviderCall[] = [];
  const provider = createServer(async (request, response) => {
    let text = '';
    for await (const part of request) text += part;
    const body = JSON.parse(text);
    const said = (body.input ?? body.messages).map(({ content }: { content: string }) => content);
    const call: ProviderCall = { headers: request.headers, body, said, hasEnded: false };
    calls.push(call);
    response.once('close', () => {
      call.hasEnded = true;
    });
    const answered = isRefused(request.url ?? '', body) ? { status: 400, body: {} } : answer(call);
    if (!answered) return;
    const { status = 200, body: value } = answered;
    const isInParts = body.stream && status === 200;
    response.writeHead(status, { 'Content-Type': isInParts ? 'text/event-stream' : 'application/json' });
    response.end(isInParts ? eventsOf(value) : JSON.stringify(value));
  });
  await new Promise<void>((resolve) => provider.listen(0, '127.0.0.1', resolve));
  return {
    address: `http://127.0.0.1:${(provider.address() as AddressInfo).port}`,
    calls,
    close() {
      provider.closeAllConnections();
      provider.close();
    },
  };
}

/** What today's models refuse: tools at OpenAI's former address, lists with a type for each place, and a tool that has to be called by whoever thinks first. */
function isRefused(path: string, { tools, tool_choice }: ProviderCall['body']): boolean {
  if (path.endsWith('/messages')) return tool_choice.type !== 'auto';
  return path.endsWith('/chat/completions') || JSON.stringify(tools).includes('"prefixItems"');
}

/** How each provider words a plan, after it has thought. */
export const planAnswers = {
  openai: (plan: object) => ({ body: { output: [{ type: 'reasoning', summary: [] }, planCall(plan)] } }),
  anthropic: (plan: object) => ({
    body: {
      content: [
        { type: 'thinking', thinking: 'Тут нужна звезда.', signature: '' },
        { type: 'text', text: 'Вот план:' },
        { type: 'tool_use', name: 'propose_plan', input: plan },
      ],
    },
  }),
};

/** How OpenAI calls the tool. */
export const planCall = (plan: object) => ({
  type: 'function_call',
  name: 'propose_plan',
  arguments: JSON.stringify(plan),
});

interface Message {
  error?: object;
  content?: { type: string; input?: object }[];
  stop_reason?: string;
}

/** A message of Anthropic in the parts in which it comes. */
function eventsOf({ error, content = [], stop_reason = 'end_turn' }: Message): string {
  const blocks = content.flatMap((block, index) => {
    const { input, ...rest } = block;
    const partial_json = JSON.stringify(input);
    return [
      { type: 'content_block_start', index, content_block: input ? { ...rest, input: {} } : rest },
      ...(input ? [{ type: 'content_block_delta', index, delta: { type: 'input_json_delta', partial_json } }] : []),
      { type: 'content_block_stop', index },
    ];
  });
  const events = [
    { type: 'message_start', message: { role: 'assistant', content: [], usage: {} } },
    ...blocks,
    ...(error ? [{ type: 'error', error }] : []),
    { type: 'message_delta', delta: { stop_reason }, usage: {} },
    { type: 'message_stop' },
  ];
  return events.map((event) => `event: ${event.type}\ndata: ${JSON.stringify(event)}\n\n`).join('');
}
