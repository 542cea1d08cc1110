import type { ComponentType } from 'react';
import type { AnimationProject, Composition, Layer } from '#animation/document';

/** What the pages use of the importers. */
export interface Formats {
  /** Never fails: what can't be read gives errors and no project. */
  importLottie(source: string | Uint8Array, options: { title: string }): Promise<LottieImport> | LottieImport;
  /** The caller places the layers. */
  importSvg(text: string, project: AnimationProject): Promise<SvgImport> | SvgImport;
  openPicture(file: File): Promise<AnimationProject>;
  openVideo(file: File): Promise<AnimationProject>;
  optimizeExternalTgs(bytes: Uint8Array): Promise<{ bytes: Uint8Array<ArrayBuffer>; report: { warnings: string[] } }>;
}

export interface LottieImport {
  project?: AnimationProject | null;
  warnings: string[];
  errors: string[];
}

export interface SvgImport {
  layers: Layer[];
  compositions?: Composition[];
  warnings: string[];
}

export interface FormatScreens {
  AepImportSheet: ComponentType<{
    file: File;
    onClose(): void;
    onImport(project: AnimationProject): Promise<void>;
  }>;
}
