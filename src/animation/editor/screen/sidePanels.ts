import type { ComponentType } from 'react';
import type { EditorPanel } from '../AnimationEditorState';
import { ProjectSidePanel } from '../panels/ProjectSidePanel';
import { PropertiesPanel } from '../panels/PropertiesPanel';
import { EditorEffects } from './effects/EditorEffects';

export type SidePanel = Exclude<EditorPanel, 'timeline'>;

interface SidePanelRow {
  title: string;
  /** `hasHeading` says that the title already stands above the panel. */
  Panel: ComponentType<{ hasHeading: boolean }>;
}

/** The panels that take the timeline's room, or stand beside the canvas in a large window. */
export const sidePanels: Record<SidePanel, SidePanelRow> = {
  layers: { title: 'Слои', Panel: ProjectSidePanel },
  effects: { title: 'Эффекты', Panel: EditorEffects },
  properties: { title: 'Свойства', Panel: PropertiesPanel },
};
