import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface ProviderCall {
  headers: Record<string, unknown>;
  body: { tools: unknown[]; messages: { content: string }[] };
  hasEnded: boolean;
}

/** An AI provider on this machine. Where `answer` gives nothing, the asker waits for ever. */
export async function openAiProvider(
  answer: (call: ProviderCall) => { status?: number; body: object } | undefined,
): Promise<{ address: string; calls: ProviderCall[]; close(): void }> {
  const calls: ProviderCall[] = [];
  const provider = createServer(async (request, response) => {
    let text = '';
    for await (const part of request) text += part;
    const call: ProviderCall = { headers: request.headers, body: JSON.parse(text), hasEnded: false };
    calls.push(call);
    response.once('close', () => {
      call.hasEnded = true;
    });
    const said = answer(call);
    if (said)
      response.writeHead(said.status ?? 200, { 'Content-Type': 'application/json' }).end(JSON.stringify(said.body));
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

/** How each provider words a plan. */
export const planAnswers = {
  openai: (plan: object) => {
    const call = { type: 'function', function: { name: 'propose_plan', arguments: JSON.stringify(plan) } };
    return { body: { choices: [{ message: { tool_calls: [call] } }] } };
  },
  anthropic: (plan: object) => ({
    body: {
      content: [
        { type: 'text', text: 'Вот план:' },
        { type: 'tool_use', name: 'propose_plan', input: plan },
      ],
    },
  }),
};
