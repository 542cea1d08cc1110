import { expect, test } from 'vitest';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { parseAiPlan } from '../plan/parseAiPlan';
import type { AiRequest } from '../request/requestAiPlan';
import { createAssistant } from './createAssistant';

const apiKey = 'sk-secret';
const empty = createProject('Сцена');
const project: AnimationProject = { ...empty, layers: [createLayer('star', empty, { id: 'star', name: 'Звезда' })] };
const removal = { op: 'removeLayer', layerId: 'star' };

/** An open panel with a key and a request. The test says what the provider answers, and when. */
function openPanel() {
  const here = { project, compositionId: null, selectedLayerIds: [], time: 0 };
  const asked: AiRequest[] = [];
  let answer = (_plan: Promise<object>) => {};
  const unsent = { text: '' };
  const assistant = createAssistant({
    getCurrent: () => here,
    onApply() {},
    unsent,
    async requestPlan(request) {
      asked.push(request);
      const plan = await new Promise<object>((resolve) => {
        answer = resolve;
      });
      const { requestId, projectId, compositionId, projectFingerprint } = request.snapshot.context;
      return parseAiPlan({ requestId, projectId, compositionId, projectFingerprint, version: 1, ...plan });
    },
    readAnimation: async ({ name }) => ({ project: { ...project, id: name }, warnings: [], errors: [] }),
  });
  assistant.store.setState({ apiKey, model: 'a-model', prompt: 'Убери звезду' });
  return {
    here,
    asked,
    assistant,
    unsent,
    close: assistant.open(),
    shown: () => assistant.store.getState(),
    async askAndHear(said: Promise<object>, meanwhile = () => {}) {
      const sending = assistant.sendAiPrompt();
      meanwhile();
      answer(said);
      await sending;
    },
  };
}

const says = async (summary: string, ...operations: object[]) => ({ summary, operations });

test('a plan shows as a proposal, and the request leaves the field', async () => {
  const { askAndHear, shown } = openPanel();
  await askAndHear(says('Уберу.', removal));
  expect(shown()).toMatchObject({ prompt: '', pendingPrompt: '', error: '' });
  expect(shown().proposal?.describe()).toEqual([expect.stringContaining('Звезда')]);
  expect(shown().messages.map(({ text }) => text)).toEqual(['Убери звезду', 'Уберу.']);
});

test('a plan with one wrong operation is no proposal; the reason shows, and the request can be sent again', async () => {
  const { askAndHear, shown } = openPanel();
  await askAndHear(says('Уберу.', removal, removal));
  expect(shown()).toMatchObject({
    error: expect.stringMatching(/^Слой отсутствует или заблокирован: «Звезда»\.\n.+Уточните запрос\.$/),
    proposal: null,
    messages: [],
    prompt: 'Убери звезду',
  });
});

test('without a key, or with a wrong one, the fields for it open', async () => {
  const { askAndHear, assistant, asked, shown } = openPanel();
  assistant.store.setState({ apiKey: '', areSettingsOpen: false });
  await assistant.sendAiPrompt();
  expect([shown().areSettingsOpen, asked.length]).toEqual([true, 0]);
  assistant.store.setState({ apiKey });
  const refusal = Object.assign(new Error('Неверный ключ'), { code: 'ai-connection' });
  await askAndHear(Promise.reject(refusal), () => expect(shown().areSettingsOpen).toBe(false));
  expect(shown()).toMatchObject({ areSettingsOpen: true, error: 'Неверный ключ' });
});

test.each<[string, (panel: ReturnType<typeof openPanel>) => void, object]>([
  ['the request was stopped', ({ assistant }) => assistant.stopAiRequest(), { prompt: 'Убери звезду' }],
  [
    'it was stopped and something else is being written',
    ({ assistant }) => {
      assistant.store.setState({ prompt: 'Лучше' });
      assistant.stopAiRequest();
    },
    { prompt: 'Лучше' },
  ],
  ['the panel was closed', ({ close }) => close(), {}],
])('an answer that comes after %s never shows', async (_, meanwhile, state) => {
  for (const answer of [says('Уберу.', removal), Promise.reject(new Error('Поздно'))]) {
    const panel = openPanel();
    await panel.askAndHear(answer, () => meanwhile(panel));
    expect(panel.shown()).toMatchObject({ messages: [], proposal: null, error: '', ...state });
  }
});

test('an answer about a project that has changed since is refused', async () => {
  const { askAndHear, here, shown } = openPanel();
  await askAndHear(says('Уберу.', removal), () => {
    here.project = { ...project, title: 'Другая' };
  });
  expect(shown()).toMatchObject({
    proposal: null,
    error: 'Проект изменился после запроса ИИ. Отправьте запрос заново.',
  });
});

test('a proposal that came too late is asked for again, for the project as it is now', async () => {
  const { askAndHear, here, asked, assistant, shown } = openPanel();
  await askAndHear(says('Уберу.', removal));
  here.project = { ...project, title: 'Другая' };
  assistant.store.setState({ prompt: 'Что-то ещё' });
  assistant.askAgain();
  expect(shown()).toMatchObject({ pendingPrompt: 'Убери звезду', prompt: 'Что-то ещё', proposal: null });
  expect(asked[1].snapshot.context.document.title).toBe('Другая');
});

test('the key shows nowhere, whoever repeats it', async () => {
  const { askAndHear, asked, assistant, shown } = openPanel();
  assistant.store.setState({ prompt: `Мой ключ ${apiKey}` });
  await askAndHear(says(`Ключ ${apiKey} принят.`, { ...removal, op: 'updateLayer', changes: {} }));
  assistant.store.setState({ prompt: 'Ещё' });
  await askAndHear(Promise.reject(new Error(`Incorrect API key provided: ${apiKey}`)));
  const { apiKey: _, ...rest } = shown();
  expect(JSON.stringify(rest)).not.toContain(apiKey);
  expect(rest.error).toBe('Incorrect API key provided: •••');
  expect(JSON.stringify(asked[1].history)).toContain('Ключ ••• принят.');
});

test('of four animations that are read at the same time, three are attached', async () => {
  const { assistant, shown } = openPanel();
  await Promise.all(
    ['1.tgs', '2.tgs', '3.tgs', '4.tgs'].map((name) => assistant.attachAiAnimation(new File([], name))),
  );
  expect(shown().attachments.map(({ label }) => label)).toEqual(['1.tgs', '2.tgs', '3.tgs']);
  expect(shown().error).toBe('До 3 анимаций, каждая не больше 8 МБ.');
});

test('whoever closes the panel finds what they had not sent, and nothing of the key', async () => {
  const { assistant, unsent, close } = openPanel();
  assistant.store.setState({ prompt: `Сдвинь звезду ${apiKey}` });
  close();
  expect(createAssistant(assistant.services).store.getState()).toMatchObject({ apiKey: '', messages: [] });
  expect(unsent.text).toMatch(/^Сдвинь звезду/);
  expect(unsent.text).not.toContain(apiKey);
});

test('a long conversation forgets its beginning', async () => {
  const { askAndHear, assistant, shown } = openPanel();
  for (let turn = 1; turn <= 15; turn++) {
    assistant.store.setState({ prompt: `${turn}` });
    await askAndHear(says('Хорошо.'));
  }
  expect(shown().messages).toHaveLength(20);
  expect(shown().messages[0].text).toBe('6');
});
