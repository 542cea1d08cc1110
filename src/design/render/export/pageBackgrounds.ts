/*
 * Reads and writes a page's background in the raw fields kept from its design file. A list of
 * paints there takes precedence over the single colour, and the default page colour stands in
 * where neither is usable.
 */
import { convertFigPaints, fillToKiwiPaint } from '#design/formats';
import {
  type Color,
  type DesignNode,
  PAGE_BACKGROUND_COLORS,
  PAGE_COLOR,
  type Paint,
  type SceneGraph,
} from '#design/scene';

/** The colour below everything on a page, which lies in the page's record of its design file. */
export function getPageBackgroundColor(page: DesignNode | undefined): Color {
  const paint = page && pageBackgroundPaints(page).find(({ type, visible }) => type === 'SOLID' && visible);
  // An empty list or a hidden paint also leads to the default.
  return paint ? { ...paint.color, a: paint.color.a * paint.opacity } : PAGE_COLOR;
}

export function pageBackgroundPaints({ source }: DesignNode): readonly Paint[] {
  const { backgroundPaints, backgroundColor } = source.fig.rawNodeFields;
  if (Array.isArray(backgroundPaints)) return convertFigPaints(backgroundPaints);
  return [solid(isColor(backgroundColor) ? backgroundColor : PAGE_COLOR)];
}

export function hasStoredPageBackground({ source }: DesignNode): boolean {
  const { backgroundPaints, backgroundColor } = source.fig.rawNodeFields;
  return backgroundPaints !== undefined || backgroundColor !== undefined;
}

/** One plain colour, or none. */
export function setPageBackground(graph: SceneGraph, page: DesignNode, paints: readonly Paint[]): void {
  if (page.type !== 'CANVAS') throw new Error('backgrounds is only supported on pages');
  if (paints.length > 1 || paints.some(({ type }) => type !== 'SOLID')) {
    throw new Error('Page backgrounds currently support at most one solid paint');
  }
  const { source } = page;
  // Without paints, just the empty list is written. An earlier colour stays in the record, but
  // reading prefers the list.
  const rawNodeFields = {
    ...source.fig.rawNodeFields,
    backgroundPaints: paints.map(fillToKiwiPaint),
    ...(paints.length && { backgroundColor: { ...paints[0].color }, backgroundEnabled: true }),
  };
  graph.updateNode(page.id, { source: { ...source, fig: { ...source.fig, rawNodeFields } } });
}

export function resetPageBackground(
  graph: SceneGraph,
  page: DesignNode,
  theme: keyof typeof PAGE_BACKGROUND_COLORS = 'light',
): void {
  // Stores the theme's colour like a chosen one, so the page still counts as having a stored
  // background.
  setPageBackground(graph, page, [solid(PAGE_BACKGROUND_COLORS[theme])]);
}

function solid(color: Color): Paint {
  return { type: 'SOLID', color: { ...color }, opacity: 1, visible: true, blendMode: 'NORMAL' };
}

function isColor(value: unknown): value is Color {
  // `Object` turns null and undefined into an empty object, so the lookups below can't throw.
  const channels: Partial<Record<string, unknown>> = Object(value);
  return ['r', 'g', 'b', 'a'].every((channel) => typeof channels[channel] === 'number');
}
