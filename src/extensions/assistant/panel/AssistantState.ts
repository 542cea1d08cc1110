import type { AiAppliedPlan } from '../application/applyAiPlan';
import type { AiAttachment, AiRequestSnapshot } from '../request/buildAiContext';
import type { AiMessage, AiProvider } from '../request/requestAiPlan';

/** All that the panel shows. It lives as long as the panel is open, and the key with it. */
export interface AssistantState {
  readonly provider: AiProvider;
  readonly model: string;
  readonly apiKey: string;
  readonly workspaceId: string;
  readonly areSettingsOpen: boolean;
  /** What stands in the field. */
  readonly prompt: string;
  /** What was sent and isn't answered yet; empty while nothing is. */
  readonly pendingPrompt: string;
  readonly messages: readonly AssistantMessage[];
  readonly attachments: readonly AiAttachment[];
  readonly proposal: AiProposal | null;
  /** Whether the last answer was words alone, such as a question back. */
  readonly isAsked: boolean;
  /** Why something didn't work, or what an attachment lost, one to a line. */
  readonly error: string;
}

export interface AssistantMessage extends AiMessage {
  readonly id: string;
}

/** A plan that works, and waits for the user's word. */
export interface AiProposal {
  readonly snapshot: AiRequestSnapshot;
  readonly applied: AiAppliedPlan;
  /** What it is going to do, a line for each operation, in the language that the studio speaks now. */
  describe(): readonly string[];
}

export const emptyAssistant: AssistantState = {
  provider: 'openai',
  model: '',
  apiKey: '',
  workspaceId: '',
  areSettingsOpen: true,
  prompt: '',
  pendingPrompt: '',
  messages: [],
  attachments: [],
  proposal: null,
  isAsked: false,
  error: '',
};

/** A request is written, and nobody knows yet to whom it goes. */
export function lacksConnection({ prompt, apiKey, model }: AssistantState): boolean {
  return prompt.trim() !== '' && !(apiKey.trim() && model.trim());
}

export function canSend({ pendingPrompt, prompt, apiKey, model }: AssistantState): boolean {
  return !pendingPrompt && [prompt, apiKey, model].every((text) => text.trim());
}
