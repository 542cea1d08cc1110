/*
 * Asks the assistant's plan route through a test server, while a local provider gives the answer
 * that a case needs. Tests share one request and vary the provider, the typed fields or the
 * provider's body. They then check what the page is told and, where it matters, what reached the
 * provider: the key, the messages, or the end of a connection.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test, vi } from 'vitest';
import { createLayer, createProject } from '#animation/document';
import { buildAiContext, parseAiPlan, planTimeMs } from '#extensions/assistant';
import { openAiProvider, planAnswers, planCall } from '../testing/openAiProvider';
import { openTestServer } from '../testing/openTestServer';

/**
 * Both addresses lead to the same local server, so a test can switch provider without opening
 * another. The server is closed through onTestFinished, which works only while a test runs, so
 * this can't be called at the top of the module.
 */
async function openProvider(answer: Parameters<typeof openAiProvider>[0]) {
  const { address, calls, close } = await openAiProvider(answer);
  onTestFinished(close);
  return { calls, addresses: { openaiAddress: address, anthropicAddress: address } };
}

const empty = createProject('Сцена');
/**
 * The id stands before the time here. The check for "x":[{"time":0, in the first test would
 * therefore fail if ids of keys were written into the prompt.
 */
const keys = [{ id: 'first-key', time: 0, value: 1, easing: 'linear' as const }];
const project = { ...empty, layers: [createLayer('star', empty, { tracks: { x: keys } })] };
const { context } = buildAiContext(project, { compositionId: null, selectedLayerIds: [], attachments: [] });
/**
 * The history begins with the assistant, and makePlan cuts it down to start at the first message
 * of the user. So 'Готово.' is dropped and 'Привет' is the first thing a provider hears.
 */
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
  // The model gives only the summary and the operations. makePlan adds the requestId from the
  // context, so the page can match the plan to its request.
  expect(parseAiPlan(body.plan)).toMatchObject({ ...input, requestId: context.requestId });
  expect(JSON.stringify(body)).not.toContain('sk-secret');
  // The key has to reach the provider in a header, so its absence from the answer above isn't just
  // because it was lost on the way.
  expect(JSON.stringify(calls[0].headers)).toContain('sk-secret');
  expect(calls[0].said).toEqual(['Привет', expect.stringContaining('Добавь звезду')]);
  expect(JSON.stringify(calls[0].body.tools)).toContain('setKeyframes');
  // What no plan can name isn't told, since each word is paid for.
  expect(calls[0].said.at(-1)).toContain('"x":[{"time":0,');
});

test('nobody waits for the plans of others at the same address', async () => {
  const { calls, addresses } = await openProvider(() => undefined);
  const { openBrowser } = await openTestServer(addresses);
  // None of these requests gets an answer. All twelve can reach the provider only if one that is
  // still waiting doesn't hold up the next from its address.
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
  // The provider's 401 becomes a 502, since a 401 of the studio's own would speak of the user's
  // session. The code ai-connection still tells the page that the key or the connection settings
  // are at fault.
  expect(answer).toMatchObject({ status: 502, body: { code: 'ai-connection' } });
  expect(answer.body.error).toContain('Incorrect API key provided: •••.');
});

// The escaped letter is the Cyrillic one that looks like a Latin c, and the blank stands in the
// middle, where trimming leaves it. Both fall outside the range from ! to ~ that checkSigns
// accepts.
test.each([
  ['API-ключ', { provider: 'openai', apiKey: 'sk-se\u0441ret' }],
  ['Workspace ID', { provider: 'anthropic', workspaceId: 'wrk spc' }],
])('a sign that no %s has is told before anybody is asked', async (name, typed) => {
  const { calls, addresses } = await openProvider(() => undefined);
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { ...request, ...typed });
  expect(answer).toMatchObject({ status: 400, body: { code: 'ai-connection' } });
  // The optional е is a Russian case ending: the message says 'API-ключе' but leaves 'Workspace
  // ID' as it is.
  expect(answer.body.error).toMatch(new RegExp(`^В ${name}е? есть знаки`));
  expect(calls).toEqual([]);
});

test('a model that thinks longer than the page waits is given up, and the user hears of it', async () => {
  const limit = new AbortController();
  // The call to the provider sets off the limit itself, so the test needn't wait for minutes or
  // fake a clock.
  const { calls, addresses } = await openProvider(() => void limit.abort());
  // makePlan gets this signal in place of a real timeout. The spy replaces a global function, so
  // it must be restored for the tests that follow.
  const timeout = vi.spyOn(AbortSignal, 'timeout').mockReturnValue(limit.signal);
  onTestFinished(() => timeout.mockRestore());
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { provider: 'anthropic', ...request });
  expect(answer).toMatchObject({ status: 504, body: { error: expect.stringMatching(/^ИИ думал слишком долго/) } });
  // The server has to give up before the page does, or nobody would be left to read the 504.
  // makePlan takes five seconds off planTimeMs for that.
  expect(timeout.mock.calls[0][0]).toBeLessThan(planTimeMs);
  // The provider notices the closed connection a little after the page has its answer, hence the
  // polling.
  await expect.poll(() => calls[0].hasEnded).toBe(true);
});

/**
 * reasonOf puts one blank in place of each tag and of the whole style block with its content.
 * Several blanks are left between 502 and the words, which is why the expected text allows for
 * more than one.
 */
const gateway = { error: { message: '<html><style>b { }</style><b>Bad gateway</b></html>' } };
const badKey = { error: { type: 'authentication_error', message: 'invalid x-api-key' }, request_id: 'req_1' };
test.each([
  [
    'a page that answers in the provider’s place',
    'openai',
    502,
    gateway,
    /^Провайдер ИИ не ответил: 502 +Bad gateway$/,
  ],
  ['a refusal', 'anthropic', 401, badKey, /^Провайдер ИИ не ответил: 401 invalid x-api-key$/],
])('%s is told without what only programs read', async (_, provider, status, body, told) => {
  const { addresses } = await openProvider(() => ({ status, body }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  expect((await ask('POST /api/ai/project/plan', { provider, ...request })).body.error).toMatch(told);
});

// In each case planOf finds neither a usable plan nor words to quote, so it falls through to its
// last refusal. The last case has a well-formed plan, but its stop_reason keeps it from being
// used.
test.each([
  ['openai', 'something else', { note: 'Hello' }],
  ['anthropic', 'something else', { note: 'Hello' }],
  ['openai', 'half a plan', { output: [{ type: 'function_call', arguments: '{"summary":' }] }],
  [
    'anthropic',
    'a plan that it has broken off',
    { content: [{ type: 'tool_use', input: { summary: 'Звёзды', operations: [] } }], stop_reason: 'refusal' },
  ],
])('%s may answer with %s', async (provider, _, body) => {
  const { addresses } = await openProvider(() => ({ body }));
  const server = await openTestServer(addresses);
  const answer = await server.openBrowser().ask('POST /api/ai/project/plan', { provider, ...request });
  expect(answer).toMatchObject({ status: 502, body: { error: 'Провайдер ИИ ответил без плана. Повторите запрос.' } });
});

test.each(['openai', 'anthropic'])('an answer of %s without an end is given up', async (provider) => {
  const endless = createServer((_, response) => {
    const write = () => {
      // Writes until the buffer is full and goes on at drain, so memory here stays bounded. Blanks
      // may stand before any JSON, so only their amount can end the reading; once the reader hangs
      // up, destroyed stops the loop.
      while (!response.destroyed && response.write(' '.repeat(100_000)));
    };
    response.writeHead(200, { 'Content-Type': 'application/json' }).on('drain', write);
    write();
  });
  // Port 0 lets the system choose, so the address can be read only after listening has begun.
  await new Promise<void>((listening) => endless.listen(0, '127.0.0.1', listening));
  onTestFinished(() => void endless.close());
  const address = `http://127.0.0.1:${(endless.address() as AddressInfo).port}`;
  const { ask } = (await openTestServer({ openaiAddress: address, anthropicAddress: address })).openBrowser();
  const { body } = await ask('POST /api/ai/project/plan', { provider, ...request });
  expect(body.error).toBe('Ответ провайдера ИИ слишком длинный.');
});

const plan = (operations: object[]) => ({ summary: 'Звёзды', operations });
/**
 * Both are complete plans. In the cut-off case below the first is refused all the same, because
 * planOf looks at isCutOff before it reads any plan.
 */
const [first, second] = [planCall(plan([{ op: 'a' }])), planCall(plan([{ op: 'b' }]))];
const said = (text: string) => ({ type: 'message', content: [{ type: 'output_text', text }] });
const halfPlan = { type: 'function_call', arguments: '{"summary":' };
const refusal = { type: 'message', content: [{ type: 'refusal', refusal: 'I cannot help with that' }] };
const cutOff = { incomplete_details: { reason: 'max_output_tokens' } };
const overloaded = { error: { message: 'The model is overloaded' } };
const tooMuch = 'План не поместился в один ответ провайдера ИИ. Попросите о меньшем.';
// Words become a plan without changes only if there was no call, no refusal and no "operations" in
// them. The first three cases break one of these conditions each, so their words are quoted as a
// reason instead of passing for an answer.
test.each([
  ['words in place of a plan', 'openai', { output: [refusal] }, 'ИИ ответил без плана: I cannot help with that'],
  ['words beside half a plan', 'openai', { output: [said('Сделано!'), halfPlan] }, 'ИИ ответил без плана: Сделано!'],
  ['half a plan in words', 'openai', { output: [said('{"operations":[')] }, 'ИИ ответил без плана: {"operations":['],
  ['an answer that was cut off', 'openai', { output: [first], ...cutOff }, tooMuch],
  ['an answer that was cut off', 'anthropic', { stop_reason: 'max_tokens' }, tooMuch],
  ['a failure', 'openai', { output: [], ...overloaded }, 'Провайдер ИИ не ответил: The model is overloaded'],
  ['a failure on the way', 'anthropic', overloaded, 'Провайдер ИИ не ответил: The model is overloaded'],
])('%s from %s is told', async (_, provider, body, error) => {
  const { addresses } = await openProvider(() => ({ body }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  // The comparison takes the whole body, so it also shows that no code is sent: these failures
  // have nothing to do with the key, and the page shouldn't ask for another.
  expect((await ask('POST /api/ai/project/plan', { provider, ...request })).body).toEqual({ error });
});

const question = 'Какой мяч вы имеете в виду?';
// The first two have no call at all, so planOf makes the words the summary and adds an empty list.
// The third does call for a plan but leaves the list out, and has to end up the same once
// parseAiPlan has read it.
test.each([
  ['openai', 'words alone', { output: [said(question)] }],
  ['anthropic', 'words alone', { content: [{ type: 'text', text: question }] }],
  ['openai', 'a plan without a list', { output: [planCall({ summary: question })] }],
])('a question back from %s, as %s, is an answer that changes nothing', async (provider, _, body) => {
  const { addresses } = await openProvider(() => ({ body }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  const answer = await ask('POST /api/ai/project/plan', { provider, ...request });
  expect(parseAiPlan(answer.body.plan)).toMatchObject({ summary: question, operations: [] });
});

test('a plan in two parts is one', async () => {
  const { addresses } = await openProvider(() => ({ body: { output: [first, second] } }));
  const { ask } = (await openTestServer(addresses)).openBrowser();
  const { body } = await ask('POST /api/ai/project/plan', { provider: 'openai', ...request });
  // The lists are joined in the order of the parts, and everything else comes from the first part.
  expect(body.plan.operations).toEqual([{ op: 'a' }, { op: 'b' }]);
});

test('slips that leave no doubt cost nobody a plan', async () => {
  // The slips here are an id copied from the context and a null where a field should be left out.
  // The plan below adds a third: its list of operations is a string of JSON.
  const keys = [{ id: 'shown', time: 0, value: 1, easing: 'linear', bezier: null }];
  const operation = { op: 'setKeyframes', layerId: 'star', property: 'x', mode: null, keys };
  const plan = { summary: 'Сдвину звезду.', operations: JSON.stringify([operation]) };
  // The empty third entry is filled in below with the same plan as words, inside a fenced block.
  const answers = [planAnswers.openai(plan).body, planAnswers.anthropic(plan).body, {}];
  const text = `Вот план:\n\`\`\`json\n${JSON.stringify(plan)}\n\`\`\``;
  answers[2] = { output: [{ type: 'message', content: [{ type: 'output_text', text }] }] };
  // Each call takes the next answer, so the order of answers must match the providers in the loop,
  // and the requests must go one after another.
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
  // A real connection is needed here, since giving up means closing it: the response closes, the
  // handler's signal aborts, and makePlan passes that on to the provider's call.
  const asking = fetch(`${address}/api/ai/project/plan`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ provider: 'openai', ...request }),
    signal: giveUp.signal,
  });
  // Giving up any earlier could end the request before the provider was asked, and there would be
  // no call whose end could be seen.
  await expect.poll(() => calls.length).toBe(1);
  giveUp.abort();
  await expect(asking).rejects.toThrow();
  await expect.poll(() => calls[0].hasEnded).toBe(true);
});
