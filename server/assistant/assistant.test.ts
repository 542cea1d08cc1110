import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import { createProject } from '#animation/document';
import { buildAiContext, parseAiPlan } from '#extensions/assistant';
import { openTestServer } from '../testing/openTestServer';

interface Call {
  headers: Record<string, unknown>;
  body: { tools: unknown[]; messages: { content: string }[] };
}

/** A provider on this machine that answers every call in the same way. */
async function openProvider(status: number, answer: object | null) {
  const calls: Call[] = [];
  const state = { hasEnded: false };
  const provider = createServer(async (request, response) => {
    let text = '';
    for await (const part of request) text += part;
    calls.push({ headers: request.headers, body: JSON.parse(text) });
    response.once('close', () => {
      state.hasEnded = true;
    });
    if (answer) response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer));
  });
  await new Promise<void>((resolve) => provider.listen(0, '127.0.0.1', resolve));
  onTestFinished(() => {
    provider.closeAllConnections();
    provider.close();
  });
  const address = `http://127.0.0.1:${(provider.address() as AddressInfo).port}`;
  return { calls, state, addresses: { openaiAddress: address, anthropicAddress: address } };
}

const project = createProject('Сцена');
const { context } = buildAiContext(project, { compositionId: null, selectedLayerIds: [], attachments: [] });
const request = {
  model: 'a-model',
  apiKey: 'sk-secret',
  prompt: 'Добавь звезду',
  history: [{ role: 'user', text: 'Привет' }],
  context,
};

const input = { summary: 'Добавлю звезду.', operations: [{ op: 'addLayer', ref: 'star', kind: 'star' }] };
const answers = {
  openai: {
    choices: [
      {
        message: {
          tool_calls: [{ type: 'function', function: { name: 'propose_plan', arguments: JSON.stringify(input) } }],
        },
      },
    ],
  },
  anthropic: {
    content: [
      { type: 'text', text: 'Вот план:' },
      { type: 'tool_use', name: 'propose_plan', input },
    ],
  },
};

test.each(['openai', 'anthropic'] as const)('a guest gets a plan from %s that the page can apply', async (provider) => {
  const { calls, addresses } = await openProvider(200, answers[provider]);
  const server = await openTestServer(addresses);
  const { status, body } = await server.openBrowser().ask('POST /api/ai/project/plan', { provider, ...request });
  expect(status).toBe(200);
  expect(parseAiPlan(body.plan)).toMatchObject({ ...input, requestId: context.requestId });
  expect(JSON.stringify(body)).not.toContain('sk-secret');
  expect(JSON.stringify(calls[0].headers)).toContain('sk-secret');
  expect(calls[0].body.messages.at(-1)?.content).toContain('Добавь звезду');
  expect(JSON.stringify(calls[0].body.tools)).toContain('setKeyframes');
});

test('a refused key is not repeated, and doesn’t sign the user out of the studio', async () => {
  const { addresses } = await openProvider(401, { error: { message: 'Incorrect API key provided: sk-secret.' } });
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  expect(answer.status).toBe(502);
  expect(answer.body.error).toContain('Incorrect API key provided: •••.');
});

test('when the page gives up, so does the provider', async () => {
  const { calls, state, addresses } = await openProvider(200, null);
  const { server } = await openTestServer(addresses);
  const address = await server.listen({ port: 0 });
  const giveUp = new AbortController();
  const asking = fetch(`${address}/api/ai/project/plan`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ provider: 'openai', ...request }),
    signal: giveUp.signal,
  });
  await expect.poll(() => calls.length).toBe(1);
  giveUp.abort();
  await expect(asking).rejects.toThrow();
  await expect.poll(() => state.hasEnded).toBe(true);
});
