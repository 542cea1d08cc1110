/*
 * Puts icons from a provider into the document, and swaps, resets, recolours or detaches those
 * that are there. Whatever needs the provider fetches first and opens its step only afterwards, so
 * no step stays open during a wait; an answer that comes after the document was replaced is
 * dropped.
 */
import {
  clearIconIdentity,
  createIconFrame,
  defaultIconProvider,
  type IconData,
  type IconProvider,
  recolorIcon,
  replaceIconGlyph,
} from '#design/formats';
import { BLACK, type Color, getIconRecord, getIconTint, markInstanceOverrides } from '#design/scene';
import type { EditorContext } from '../core/EditorContext';
import { ensureInstancePartsEditable, isOutsideLockedPart } from '../guards/ensureInstancePartsEditable';
import { viewCenter } from '../view/ViewportSize';

/** Icons from collections, which know which one they are. */
export function createIcons(context: EditorContext, iconProvider: IconProvider = defaultIconProvider) {
  // `graph` isn't taken out here, because the context can get another one; every function reads it
  // when it is called.
  const { recordStep, setSelectedIds } = context;

  async function fetchIcon(name: string, size: number): Promise<IconData> {
    // An icon without paths counts as not found, and the error comes before any step has begun.
    const icon = (await iconProvider.icons([name], size)).get(name);
    if (!icon?.paths.length) throw new Error(`Icon "${name}" not found`);
    return icon;
  }

  /** What was asked for before the answer came may be gone by now. */
  async function replaceGlyph(label: string, id: string, name?: string): Promise<void> {
    const { graph } = context;
    const frame = graph.getNode(id);
    const record = frame && getIconRecord(frame);
    if (!record || !isOutsideLockedPart(context, id)) return;
    // The child ids are joined into a string, which keeps the old order even if the array itself
    // is changed during the wait.
    const before = [frame.pluginData, frame.childIds.join()];
    // Without a name, the icon's own glyph is fetched again, which is all that a reset is. The
    // shorter side decides: a frame of 32 × 20 asks for 20.
    const icon = await fetchIcon(name ?? record.name, Math.min(frame.width, frame.height));
    const isSame = context.graph === graph && graph.getNode(id) === frame;
    if (!isSame || before[0] !== frame.pluginData || before[1] !== frame.childIds.join()) return;
    recordStep(label, () => replaceIconGlyph(graph, id, icon, BLACK));
  }

  return {
    iconProvider,
    /** In the middle of the view. */
    async insertIcon(name: string, color: Color = BLACK): Promise<string | null> {
      const { graph } = context;
      const icon = await fetchIcon(name, iconSize);
      if (context.graph !== graph) return null;
      // Read after the wait, so that the icon lands where the user is by then.
      const { enteredContainerId, currentPageId } = context.state;
      const parentId = enteredContainerId && graph.getNode(enteredContainerId) ? enteredContainerId : currentPageId;
      const center = viewCenter(context.getViewportSize(), context.state);
      const origin = parentId === currentPageId ? { x: 0, y: 0 } : graph.getAbsolutePosition(parentId);
      // From page to parent coordinates: with the view's centre at 400 and the parent at 100, x is
      // 400 − 100 − 12 = 288.
      const x = Math.round(center.x - origin.x - iconSize / 2);
      const y = Math.round(center.y - origin.y - iconSize / 2);
      return recordStep('Insert icon', () => {
        if (!ensureInstancePartsEditable(context, [parentId])) return null;
        const { id } = createIconFrame(graph, parentId, icon, { size: iconSize, color, overrides: { x, y } });
        setSelectedIds(new Set([id]));
        return id;
      });
    },
    swapIconGlyph: (id: string, name: string) => replaceGlyph('Swap icon', id, name),
    resetIcon: (id: string) => replaceGlyph('Reset icon', id),
    /** It stays as plain vectors. */
    detachIcon: (id: string) => recordStep('Detach icon', () => clearIconIdentity(context.graph, id)),
    setIconColor: (id: string, color: Color) =>
      recordStep('Change icon color', () => {
        const { graph } = context;
        recolorIcon(graph, id, color);
        // Marked as overrides, the colours of an icon within an instance outlast the next change
        // of its component.
        for (const child of graph.getChildren(id))
          if (getIconTint(child).length) markInstanceOverrides(graph, child.id, ['fills', 'strokes']);
      }),
  };
}

const iconSize = 24;
