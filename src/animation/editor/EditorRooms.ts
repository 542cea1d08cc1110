import type { ComponentType } from 'react';
import type { AnimationProject, Layer, LayerEffect } from '#animation/document';
import type { AccountUser } from '#platform';

/** Loaders of the rooms that the editor shows. Its host brings them along, and each room comes when somebody first needs it. */
export type EditorRooms = { readonly [Name in keyof ShownRooms]: () => Promise<ShownRooms[Name]> };

/** What the editor takes from each of them. */
export interface ShownRooms {
  addons: { PluginPicker: ComponentType<PluginPickerProps> };
  assistant: AssistantRoom;
  joining: JoiningRoom;
  kits: KitRoom;
  plugins: { PluginsPanel: ComponentType<PluginsPanelProps> };
}

interface PluginPickerProps {
  /** The edited composition in the shape of a project. */
  project: AnimationProject;
  layer: Layer | undefined;
  onShape(layer: Layer): void;
  onEffects(effects: readonly LayerEffect[]): void;
  onMotion(presetId: string): void;
  notify(text: string): void;
}

interface AssistantRoom {
  AiAssistantPanel: ComponentType<{
    getCurrent(): {
      project: AnimationProject;
      compositionId: string | null;
      selectedLayerIds: readonly string[];
      time: number;
    };
    /** What it throws is shown. */
    onApply(plan: AppliedPlan): void;
    /** Keeps a request that isn't sent while the panel is closed. */
    unsent: { text: string };
    onClose(): void;
    readOnly: boolean;
  }>;
  /** The project with the plan's changes. It throws when the plan was made for another state. */
  takeAppliedAiProject(project: AnimationProject, plan: AppliedPlan, compositionId: string | null): AnimationProject;
}

/** Only the assistant looks inside. */
export type AppliedPlan = unknown;

export interface JoiningRoom {
  /** What the step that made `to` of `from` makes of `newer`. Nothing where others have changed the same. */
  stepOnTop(from: AnimationProject, to: AnimationProject, newer: AnimationProject): AnimationProject | undefined;
}

interface KitRoom {
  UiKitsScreen: ComponentType<{
    user: AccountUser | null;
    notify(text: string): void;
    onInsert(kit: Kit, componentIds: readonly string[]): Promise<void>;
  }>;
  insertUiKitComponents(view: AnimationProject, kit: Kit, ids: readonly string[], time: number): AnimationProject;
}

/** Only the library of kits looks inside. */
export type Kit = unknown;

/** What plugins are given to change. */
export interface PluginsEdited {
  /** The edited composition in the shape of a project. */
  project: AnimationProject;
  sourceProject: AnimationProject;
  activeCompositionId: string | null;
  selectedLayerId: string | null;
  time: number;
  isShared?: boolean;
}

interface PluginsPanelProps extends PluginsEdited {
  /** False when the layers, which were made of `edited`, were refused. */
  onApplyLayers(layers: readonly Layer[], edited: PluginsEdited): boolean;
  readOnly: boolean;
  notify(text: string): void;
  onClose(): void;
}
