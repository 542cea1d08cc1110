import { createStore } from 'zustand/vanilla';
import { type AnimationProject, compositionAsProject, projectLimits } from '#animation/document';
import type { LottieImportResult } from '#animation/formats';
import { cutName, generateId } from '#basics';
import { failureMessage, refusalCode, translate } from '#platform';
import { type AiAppliedPlan, applyAiPlan, projectChanged } from '../application/applyAiPlan';
import { describeAiOperations } from '../application/describeAiOperations';
import { aiLimits } from '../plan/planValues';
import { aiSnapshotMatches, buildAiContext } from '../request/buildAiContext';
import {
  type AiMessage,
  type AiProvider,
  explainAiServerError,
  type requestAiPlan,
  withoutKey,
} from '../request/requestAiPlan';
import { type AssistantMessage, type AssistantState, canSend, emptyAssistant, lacksConnection } from './AssistantState';

/** Where the user is in the editor. */
export interface AssistantPlace {
  readonly project: AnimationProject;
  /** Null for the project's own composition. */
  readonly compositionId: string | null;
  readonly selectedLayerIds: readonly string[];
  /** Seconds. */
  readonly time: number;
}

export interface AssistantServices {
  getCurrent(): AssistantPlace;
  /** Brings an accepted plan into the project; what it throws is shown. */
  onApply(applied: AiAppliedPlan): void;
  requestPlan: typeof requestAiPlan;
  readAnimation(file: File): Promise<LottieImportResult>;
  /** What was written and not sent. It outlives the conversation, and nothing else does. */
  readonly unsent: { text: string };
}

export type Assistant = ReturnType<typeof createAssistant>;

/** A conversation with the assistant about the open project. It changes nothing itself: it proposes, and the user accepts. */
export function createAssistant(services: AssistantServices) {
  const store = createStore<AssistantState>(() => ({ ...emptyAssistant, prompt: services.unsent.text }));
  let isOpen = false;
  /** Ends the request that is under way. */
  let request = new AbortController();

  const say = (...said: AiMessage[]) => store.setState(({ messages }) => ({ messages: withMessages(messages, said) }));

  const sendAiPrompt = () => send(store.getState().prompt);

  /** `left` is what stands in the field afterwards. */
  async function send(text: string, left = ''): Promise<void> {
    const state = { ...store.getState(), prompt: text };
    if (lacksConnection(state)) store.setState({ areSettingsOpen: true });
    if (!canSend(state)) return;
    const { provider, model, apiKey, workspaceId, messages, attachments } = state;
    const clean = (text: string) => withoutKey(text, apiKey);
    const prompt = clean(state.prompt.trim());
    request = new AbortController();
    const { signal } = request;
    store.setState({ error: '', proposal: null, isAsked: false });
    try {
      const { project, ...place } = services.getCurrent();
      const snapshot = buildAiContext(project, { ...place, attachments });
      store.setState({ pendingPrompt: prompt, prompt: left, areSettingsOpen: false });
      const asked = { provider, model, apiKey, workspaceId, prompt, history: messages, snapshot };
      const plan = await services.requestPlan(asked, signal);
      if (signal.aborted) return;
      const now = services.getCurrent();
      if (!aiSnapshotMatches(now.project, snapshot, now.compositionId)) throw new Error(projectChanged);
      const applied = tryOut(() => applyAiPlan(now.project, snapshot, plan, now.compositionId));
      const { layers } = compositionAsProject(now.project, now.compositionId);
      const { operations, summary } = plan;
      const describe = () =>
        operations.map((each) => clean(describeAiOperations(each, layers, operations, attachments)));
      say({ role: 'user', text: prompt }, { role: 'assistant', text: clean(summary) });
      const isAsked = !operations.length;
      store.setState({ pendingPrompt: '', isAsked, proposal: isAsked ? null : { snapshot, applied, describe } });
    } catch (failure) {
      if (signal.aborted) return;
      takeBackPrompt();
      store.setState({ error: clean(explainAiServerError(failureMessage(failure))) });
      if (refusalCode(failure) === 'ai-connection') store.setState({ areSettingsOpen: true });
    }
  }

  /** Lets the user send it again, unless they have begun to write something else. */
  function takeBackPrompt(): void {
    store.setState(({ prompt, pendingPrompt }) => ({ prompt: prompt || pendingPrompt, pendingPrompt: '' }));
  }

  async function attachAiAnimation(file: File | undefined): Promise<void> {
    if (!file || store.getState().pendingPrompt) return;
    store.setState({ error: '' });
    const refuse = () => store.setState({ error: 'До 3 анимаций, каждая не больше 8 МБ.' });
    const isFull = () => store.getState().attachments.length >= aiLimits.attachments;
    if (isFull() || file.size > mostAttachmentBytes) return refuse();
    try {
      const { project, warnings, errors } = await services.readAnimation(file);
      if (!isOpen) return;
      // Others may have been read meanwhile.
      if (project && isFull()) return refuse();
      const added = project ? [{ id: generateId(), label: cutName(file.name, 140), project }] : [];
      store.setState(({ attachments }) => ({
        attachments: [...attachments, ...added],
        error: (project ? warnings : ['Анимация не приложена.', ...errors]).join('\n'),
      }));
    } catch (failure) {
      if (isOpen) store.setState({ error: failureMessage(failure) });
    }
  }

  return {
    store,
    services,
    /** The result ends the conversation: nothing that is still on its way shows any more. */
    open(): () => void {
      isOpen = true;
      return () => {
        isOpen = false;
        request.abort();
        const { prompt, pendingPrompt, apiKey } = store.getState();
        services.unsent.text = withoutKey(prompt || pendingPrompt, apiKey);
      };
    },
    sendAiPrompt,
    stopAiRequest(): void {
      request.abort();
      takeBackPrompt();
    },
    attachAiAnimation,
    removeAttachment: (id: string) =>
      store.setState(({ attachments }) => ({ attachments: attachments.filter((each) => each.id !== id) })),
    /** Another provider knows neither the key nor the model. */
    chooseProvider: (provider: AiProvider) => store.setState({ provider, apiKey: '', model: '', workspaceId: '' }),
    acceptProposal(): void {
      const { proposal } = store.getState();
      if (!proposal) return;
      try {
        services.onApply(proposal.applied);
        store.setState({ proposal: null, error: '' });
        say({ role: 'assistant', text: translate('Готово. Все изменения можно отменить одним действием.') });
      } catch (failure) {
        store.setState({ error: failureMessage(failure) });
      }
    },
    /** Sends the request of the proposal once more, for the project as it is now. */
    askAgain(): void {
      const { messages, prompt } = store.getState();
      send(messages.findLast(({ role }) => role === 'user')?.text ?? '', prompt);
    },
    rejectProposal: () => store.setState({ proposal: null }),
  };
}

/** A plan that doesn't work is the model's fault, and not of what the user did last. */
function tryOut(apply: () => AiAppliedPlan): AiAppliedPlan {
  try {
    return apply();
  } catch (failure) {
    const advice = 'Такой план ИИ не сработает, и в проекте ничего не изменилось. Уточните запрос.';
    throw new Error([(failure as Error).message, advice].join('\n'));
  }
}

const mostAttachmentBytes = projectLimits.bytes;
const mostMessages = 20;

function withMessages(messages: readonly AssistantMessage[], said: readonly AiMessage[]): readonly AssistantMessage[] {
  return [...messages, ...said.map((message) => ({ ...message, id: generateId() }))].slice(-mostMessages);
}
