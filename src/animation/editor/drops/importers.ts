import type { AnimationProject, Composition, Layer } from '#animation/document';

/** What reads files of other programs, loaded with the first such file. A kind without a reader is offered nowhere. */
export const importers: Importers = {
  image: () => import('#animation/formats'),
  svg: () => import('#animation/formats'),
};

interface Importers {
  image(): Promise<{
    /** `budgetProject` is the whole project that the picture has to fit into. */
    importImageLayer(
      file: File,
      view: AnimationProject,
      options: { time: number; budgetProject: AnimationProject },
    ): Promise<Layer>;
  }>;
  svg?(): Promise<{
    importSvg(text: string, view: AnimationProject, options: { preserveViewport: boolean }): SvgImportResult;
  }>;
  lottie?(): Promise<{
    importLottie(input: string | Uint8Array, options: { title?: string }): Promise<LottieImportResult>;
  }>;
}

interface SvgImportResult {
  layers: Layer[];
  compositions: Composition[];
  warnings: string[];
}

interface LottieImportResult {
  project: AnimationProject | null;
  warnings: string[];
  errors: string[];
}
