import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createProject } from '#animation/document';
import { buildAiContext, parseAiPlan } from '#extensions/assistant';
import { openAiProvider, planAnswers } from '../testing/openAiProvider';
import { openTestServer } from '../testing/openTestServer';

async function openProvider(answer: Parameters<typeof openAiProvider>[0]) {
  const { address, calls, close } = await openAiProvider(answer);
  onTestFinished(close);
  return { calls, addresses: { openaiAddress: address, anthropicAddress: address } };
}

const project = createProject('Сцена');
const { context } = buildAiContext(project, { compositionId: null, selectedLayerIds: [], attachments: [] });
const request = {
  model: 'a-model',
  apiKey: 'sk-secret',
  prompt: 'Добавь звезду',
  history: [
    { role: 'assistant', text: 'Готово.' },
    { role: 'user', text: 'Привет' },
  ],
  context,
};

const input = { summary: 'Добавлю звезду.', operations: [{ op: 'addLayer', ref: 'star', kind: 'star' }] };
test.each(['openai', 'anthropic'] as const)('a guest gets a plan from %s that the page can apply', async (provider) => {
  const { calls, addresses } = await openProvider(() => planAnswers[provider](input));
  const server = await openTestServer(addresses);
  const { status, body } = await server.openBrowser().ask('POST /api/ai/project/plan', { provider, ...request });
  expect(status).toBe(200);
  expect(parseAiPlan(body.plan)).toMatchObject({ ...input, requestId: context.requestId });
  expect(JSON.stringify(body)).not.toContain('sk-secret');
  expect(JSON.stringify(calls[0].headers)).toContain('sk-secret');
  const said = calls[0].body.messages.map(({ content }) => content);
  expect(said.slice(-2)).toEqual(['Привет', expect.stringContaining('Добавь звезду')]);
  expect(said).not.toContain('Готово.');
  expect(JSON.stringify(calls[0].body.tools)).toContain('setKeyframes');
});

test('nobody waits for the plans of others at the same address', async () => {
  const { calls, addresses } = await openProvider(() => undefined);
  const { openBrowser } = await openTestServer(addresses);
  for (let k = 0; k < 12; k++) void openBrowser().ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  await vi.waitFor(() => expect(calls).toHaveLength(12), 5000);
});

test('a refused key is not repeated, and doesn’t sign the user out of the studio', async () => {
  const { addresses } = await openProvider(() => ({
    status: 401,
    body: { error: { message: 'Incorrect API key provided: sk-secret.' } },
  }));
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  expect(answer).toMatchObject({ status: 502, body: { code: 'ai-connection' } });
  expect(answer.body.error).toContain('Incorrect API key provided: •••.');
});

test('a page that answers in the provider’s place is told without its markup', async () => {
  const { addresses } = await openProvider(() => ({
    status: 502,
    body: { error: { message: '<html><style>b { }</style><b>Bad gateway</b></html>' } },
  }));
  const server = await openTestServer(addresses);
  const { body } = await server.openBrowser().ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  expect(body.error).toMatch(/^Провайдер ИИ не ответил: 502 +Bad gateway$/);
});

test.each([
  ['openai', 'something else', { note: 'Hello' }],
  ['anthropic', 'something else', { note: 'Hello' }],
  [
    'openai',
    'half a plan',
    { choices: [{ message: { tool_calls: [{ type: 'function', function: { arguments: '{"summary":' } }] } }] },
  ],
])('%s may answer with %s', async (provider, _, body) => {
  const { addresses } = await openProvider(() => ({ body }));
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { provider, ...request });
  expect(answer).toMatchObject({ status: 502, body: { error: 'Провайдер ИИ ответил без плана. Повторите запрос.' } });
});

test('an answer without an end is given up', async () => {
  const endless = createServer((_, response) => {
    const write = () => {
      while (!response.destroyed && response.write(' '.repeat(100_000)));
    };
    response.writeHead(200, { 'Content-Type': 'application/json' }).on('drain', write);
    write();
  });
  await new Promise<void>((listening) => endless.listen(0, '127.0.0.1', listening));
  onTestFinished(() => void endless.close());
  const openaiAddress = `http://127.0.0.1:${(endless.address() as AddressInfo).port}`;
  const { ask } = (await openTestServer({ openaiAddress })).openBrowser();
  const { body } = await ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  expect(body.error).toBe('Ответ провайдера ИИ слишком длинный.');
});

test('what a model says in place of a plan is told, and a plan in two parts is one', async () => {
  const planCall = (operations: object[]) => ({
    type: 'function',
    function: { name: 'propose_plan', arguments: JSON.stringify({ summary: 'Звёзды', operations }) },
  });
  const answers = [
    { choices: [{ message: { refusal: 'I cannot help with that' } }] },
    { choices: [{ finish_reason: 'length', message: { tool_calls: [planCall([])] } }] },
    { choices: [{ message: { tool_calls: [planCall([{ op: 'a' }]), planCall([{ op: 'b' }])] } }] },
  ];
  const { addresses } = await openProvider(() => ({ body: answers.shift() ?? {} }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  const next = async () => (await ask('POST /api/ai/project/plan', { provider: 'openai', ...request })).body;
  expect((await next()).error).toBe('ИИ ответил без плана: I cannot help with that');
  expect((await next()).error).toContain('Попросите о меньшем.');
  expect((await next()).plan.operations).toEqual([{ op: 'a' }, { op: 'b' }]);
});

test('slips that leave no doubt cost nobody a plan', async () => {
  const keys = [{ id: 'shown', time: 0, value: 1, easing: 'linear', bezier: null }];
  const operation = { op: 'setKeyframes', layerId: 'star', property: 'x', mode: null, keys };
  const plan = { summary: 'Сдвину звезду.', operations: JSON.stringify([operation]) };
  const answers = [planAnswers.openai(plan).body, planAnswers.anthropic(plan).body, {}];
  const content = `Вот план:\n\`\`\`json\n${JSON.stringify(plan)}\n\`\`\``;
  answers[2] = { choices: [{ message: { content } }] };
  const { addresses } = await openProvider(() => ({ body: answers.shift() ?? {} }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  for (const provider of ['openai', 'anthropic', 'openai']) {
    const { body } = await ask('POST /api/ai/project/plan', { provider, ...request });
    expect(parseAiPlan(body.plan).operations).toEqual([
      { ...operation, mode: 'merge', keys: [{ time: 0, value: 1, easing: 'linear' }] },
    ]);
  }
});

test('when the page gives up, so does the provider', async () => {
  const { calls, addresses } = await openProvider(() => undefined);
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
  await expect.poll(() => calls[0].hasEnded).toBe(true);
});
