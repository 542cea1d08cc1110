import type { ComponentType } from 'react';
import type { CommunitySection } from '../../studio/StudioState';
import { AddonsSection } from './AddonsSection';
import { KitsSection } from './KitsSection';
import { PluginsSection } from './PluginsSection';
import { WorksSection } from './WorksSection';

interface SectionEntry {
  id: CommunitySection;
  /** The source text of its tab. */
  name: string;
  Content: ComponentType;
}

/** The parts of the community page, as their tabs stand. */
export const communitySections: readonly SectionEntry[] = [
  { id: 'works', name: 'Works', Content: WorksSection },
  { id: 'plugins', name: 'Плагины', Content: PluginsSection },
  { id: 'addons', name: 'Дополнения', Content: AddonsSection },
  { id: 'kits', name: 'UI Kits', Content: KitsSection },
];
