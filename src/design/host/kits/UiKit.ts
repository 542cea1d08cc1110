import type { AnimationProject } from '#animation/document';

/** A set of animated components, as its file has it. */
export interface UiKit {
  format: 'frestovane-kit';
  schemaVersion: 1;
  metadata: UiKitMetadata;
  components: UiKitComponent[];
}

export interface UiKitMetadata {
  id: string;
  name: string;
  description: string;
  author: string;
  version: string;
}

export interface UiKitComponent {
  id: string;
  name: string;
  /** Without compositions and pictures. */
  project: AnimationProject;
}

/** A kit as the device's library lists it. */
export interface UiKitSummary {
  metadata: UiKitMetadata;
  componentCount: number;
  layerCount: number;
  bookmarked: boolean;
  /** ISO dates. */
  importedAt: string;
  updatedAt: string;
}
