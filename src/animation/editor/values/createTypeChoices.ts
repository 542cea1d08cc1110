import { type Layer, layerPoseAt } from '#animation/document';
import { type FillType, fillOfType, fillTypeOf, type LayerFill } from '#animation/timeline';
import { sameJson } from '#basics';
import type { Editor } from '../Editor';

/** What a layer left for fills of other types, by their own, as long as nothing but such choices has changed what it `shows`. */
interface LeftFills {
  readonly shows: LayerFill;
  readonly byType: ReadonlyMap<FillType, LayerFill>;
}

/** When several layers get a fill of another type, each keeps its own colours, and has its former fill back with the former type. */
export function createTypeChoices(editor: Editor) {
  let left = new Map<string, LeftFills>();
  let chosen = editor.state.selectedLayerIds;

  function leftBy({ id }: Layer, own: LayerFill): LeftFills['byType'] | undefined {
    const fills = chosen === editor.state.selectedLayerIds ? left.get(id) : undefined;
    return fills && sameJson(fills.shows, own) ? fills.byType : undefined;
  }

  return {
    /** The layer's `own` fill as one of that type. */
    fillFor(layer: Layer, own: LayerFill, type: FillType): LayerFill {
      if (fillTypeOf(own) === type) return own;
      const { width, height } = layerPoseAt(layer, editor.state.time);
      return leftBy(layer, own)?.get(type) ?? fillOfType({ width, height, ...own }, type);
    },

    /** The layers have got fills of another type, in the place of those that they had `before`. */
    remember(layers: readonly Layer[], before: (layer: Layer) => LayerFill, after: (layer: Layer) => LayerFill): void {
      left = new Map(
        layers.map((layer) => {
          const own = before(layer);
          return [layer.id, { shows: after(layer), byType: new Map(leftBy(layer, own)).set(fillTypeOf(own), own) }];
        }),
      );
      chosen = editor.state.selectedLayerIds;
    },
  };
}
