/*
 * Turns the one `openSheet` of the editor's state into a component and renders it, or nothing when
 * no sheet is named. As the state holds a single name, opening another sheet replaces the one that
 * shows.
 */
import type { ComponentType } from 'react';
import type { EditorSheet } from '../AnimationEditorState';
import { CompositionLibraryPanel } from '../compositions/CompositionLibraryPanel';
import { CompositionSettingsDialog } from '../compositions/CompositionSettingsDialog';
import { ShapesSheet } from '../shapes/ShapesSheet';
import { useEditor } from '../useEditor';
import { WorkspaceSettingsDialog } from '../workspace/WorkspaceSettingsDialog';
import { AddonsSheet } from './AddonsSheet';
import { AddToProjectSheet } from './AddToProjectSheet';
import { AssistantSheet } from './AssistantSheet';
import { ClipImportSheet } from './ClipImportSheet';
import { ExportSheet } from './ExportSheet';
import { LayerTimingSheet } from './LayerTimingSheet';
import { PaletteSheet } from './PaletteSheet';
import { PluginsSheet } from './PluginsSheet';
import { UiKitsSheet } from './UiKitsSheet';

/** The sheet or dialog that lies above the screen, made anew each time. */
export function EditorSheets() {
  const openSheet = useEditor((state) => state.openSheet);
  // `sheets` stands further down as a `const`, which works because it is read while rendering,
  // after the module has run.
  const Sheet = openSheet && sheets[openSheet];
  return Sheet ? <Sheet /> : null;
}

/**
 * The `Record` type demands an entry for each `EditorSheet`. Two names may share a component,
 * which can read `openSheet` to tell them apart, as `PaletteSheet` does for `shortcuts`.
 */
const sheets: Record<EditorSheet, ComponentType> = {
  shapes: ShapesSheet,
  insert: AddToProjectSheet,
  clipImport: ClipImportSheet,
  layerTiming: LayerTimingSheet,
  compositionLibrary: CompositionLibraryPanel,
  compositionInsert: CompositionLibraryPanel,
  compositionSettings: CompositionSettingsDialog,
  assistant: AssistantSheet,
  commands: PaletteSheet,
  shortcuts: PaletteSheet,
  export: ExportSheet,
  addons: AddonsSheet,
  plugins: PluginsSheet,
  kits: UiKitsSheet,
  workspaceSettings: WorkspaceSettingsDialog,
};
