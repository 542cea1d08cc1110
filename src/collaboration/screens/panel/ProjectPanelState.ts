import type { AnimationProject } from '#animation/document';
import type {
  CollaborationCheckpoint,
  CollaborationComment,
  CollaborationHistoryRecord,
  CollaborationInvite,
  CollaborationVariant,
  OpenedVariant,
} from './CollaborationRecords';

export type PanelTab = 'people' | 'comments' | 'history' | 'variants';

/** What the panel knows beside the session: the lists of the server, and what is open. */
export interface ProjectPanelState {
  /** The open tab; null while the dialog is closed. */
  tab: PanelTab | null;
  comments: readonly CollaborationComment[];
  invites: readonly CollaborationInvite[];
  /** The last operation first. */
  history: readonly CollaborationHistoryRecord[];
  historyHasMore: boolean;
  /** Whether the server has told it, be it empty. */
  isHistoryKnown: boolean;
  checkpoints: readonly CollaborationCheckpoint[];
  variants: readonly CollaborationVariant[];
  /** Why the lists may be old, or "". */
  warning: string;
  /** A checkpoint or variant to look at. */
  preview: { name: string; project: AnimationProject } | null;
  variantEditor: VariantEditorState | null;
}

export interface VariantEditorState {
  variant: OpenedVariant;
  /** The layer in its composition, alone there, as the editor opens it. */
  project: AnimationProject;
  error: string;
  isSaving: boolean;
}

export const closedPanel: ProjectPanelState = {
  tab: null,
  comments: [],
  invites: [],
  history: [],
  historyHasMore: false,
  isHistoryKnown: false,
  checkpoints: [],
  variants: [],
  warning: '',
  preview: null,
  variantEditor: null,
};
