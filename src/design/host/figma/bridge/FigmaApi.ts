/** What Figma offers its plugins, as far as the bridge uses it. */
export interface FigmaApi {
  /** A value that several parts of a node don't have in common. */
  mixed: symbol;
  currentPage: {
    selection: readonly FigmaNode[];
    findAllWithCriteria(criteria: { types: readonly string[] }): FigmaNode[];
  };
  showUI(page: string, options: { width: number; height: number; themeColors: boolean }): void;
  ui: {
    onmessage: ((message: unknown) => unknown) | undefined;
    postMessage(message: unknown): void;
  };
  on(event: 'selectionchange', react: () => void): void;
  flatten(nodes: readonly FigmaNode[]): FigmaNode;
}

export interface FigmaNode {
  readonly id: string;
  readonly type: string;
  name: string;
  visible: boolean;
  readonly width: number;
  readonly height: number;
  /** To the parent: two rows of a matrix. */
  readonly relativeTransform: readonly [readonly number[], readonly number[]];
  readonly opacity?: number;
  isMask?: boolean;
  clipsContent?: boolean;
  readonly cornerRadius?: number | symbol;
  fills?: readonly FigmaPaint[] | symbol;
  strokes?: readonly FigmaPaint[];
  effects?: readonly { readonly visible: boolean }[];
  readonly fillGeometry?: readonly FigmaPath[];
  readonly strokeGeometry?: readonly FigmaPath[];
  readonly children?: readonly FigmaNode[];
  clone(): FigmaNode;
  remove(): void;
  resizeWithoutConstraints?(width: number, height: number): void;
  exportAsync(settings: { format: 'SVG_STRING'; svgIdAttribute: boolean }): Promise<string>;
}

export interface FigmaPaint {
  readonly type: string;
  readonly visible?: boolean;
  readonly opacity?: number;
  /** The colour of a solid paint, each part from 0 to 1. */
  readonly color?: FigmaColor;
  readonly gradientStops?: readonly { readonly color: FigmaColor & { readonly a: number } }[];
}

interface FigmaColor {
  readonly r: number;
  readonly g: number;
  readonly b: number;
}

export interface FigmaPath {
  readonly windingRule: 'NONZERO' | 'EVENODD' | 'NONE';
  readonly data: string;
}
