import { type Matrix, Matrix2D } from '#basics';
import { isLayerBlur } from '#design/render';
import { castsWhatItHolds, type DesignNode, type Effect, getLocalMatrix, type NodeChanges } from '#design/scene';

/** With these, a layer that comes out of a container goes on looking as it did in there. */
export function lookOutside(container: DesignNode, layer: DesignNode): NodeChanges {
  const { opacity, visible, blendMode, variableModes, isMask, maskType, maskIsOutline } = container;
  // What is hidden by itself stays so, also where the container shows.
  const isOwn = !layer.visible || layer.componentPropertyReferences.some(isVisibility);
  const links = isOwn ? [] : container.componentPropertyReferences.filter(isVisibility);
  return {
    ...(opacity < 1 && { opacity: layer.opacity * opacity }),
    ...(isBlending(container) && !isBlending(layer) && { blendMode }),
    ...effectsOutside(container, layer),
    ...(Object.keys(variableModes).length && { variableModes: { ...variableModes, ...layer.variableModes } }),
    ...(links.length && { componentPropertyReferences: [...layer.componentPropertyReferences, ...links] }),
    ...(!visible && { visible }),
    ...(isMask && { isMask, maskType, maskIsOutline }),
    ...(layer.isMask && asFreeLayer(layer)),
  };
}

/** A mask without the layers that it cut would cut all that comes to lie over it. It is hidden, for nobody has ever seen it itself. */
export function asFreeLayer({ componentPropertyReferences }: DesignNode): NodeChanges {
  const isOther = (link: PropertyLink) => !isVisibility(link);
  return { isMask: false, visible: false, componentPropertyReferences: componentPropertyReferences.filter(isOther) };
}

/** Shadows that fall to the same side on what the matrix turns. */
export function turnEffects(effects: readonly Effect[], [a, b, , c, d]: Matrix): Effect[] {
  return effects.map((effect) => {
    const { x, y } = effect.offset;
    return { ...effect, offset: { x: a * x + b * y, y: c * x + d * y } };
  });
}

type PropertyLink = DesignNode['componentPropertyReferences'][number];

function isVisibility({ field }: PropertyLink): boolean {
  return field === 'VISIBLE';
}

function isBlending({ blendMode }: DesignNode): boolean {
  return blendMode !== 'PASS_THROUGH' && blendMode !== 'NORMAL';
}

/** A frame with a ground casts the shadows of that, which goes. */
function effectsOutside(container: DesignNode, layer: DesignNode): NodeChanges {
  const shared = container.effects.filter((each) => each.visible && (isLayerBlur(each) || castsWhatItHolds(container)));
  const toLayer = Matrix2D.invert(getLocalMatrix(layer));
  if (!shared.length || !toLayer) return {};
  const effects = withOneBlur([...layer.effects, ...turnEffects(shared, toLayer)]);
  return { effects, effectStyleId: layer.effects.length ? null : container.effectStyleId };
}

/** Only one blur of a layer counts: it gets as strong as all of them together. */
function withOneBlur(effects: readonly Effect[]): readonly Effect[] {
  const blurs = effects.filter(isLayerBlur);
  const radius = Math.hypot(...blurs.map((blur) => blur.radius));
  return effects.flatMap((each) => (each === blurs[0] ? { ...each, radius } : blurs.includes(each) ? [] : each));
}
