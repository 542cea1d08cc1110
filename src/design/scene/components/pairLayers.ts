interface NamedLayer {
  readonly type: string | undefined;
  readonly name: string | undefined;
}

/**
 * Layers beside each other in a component, each with the one that takes its place where another component is shown: of the same name, and the same type if
 * there is one. Texts are often called by their words, so the only one among its neighbours takes the place of the only one there, whatever they are called.
 */
export function pairLayers<Layer extends NamedLayer>(
  layers: readonly Layer[],
  newLayers: readonly Layer[],
): readonly (readonly [layer: Layer, heir: Layer])[] {
  const free = new Set(newLayers);
  const [text, newText] = [onlyText(layers), onlyText(newLayers)];
  return layers.flatMap((layer) => {
    const namesakes = [...free].filter(({ name }) => name === layer.name);
    const standIn = layer === text && newText && free.has(newText) ? newText : namesakes[0];
    const heir = namesakes.find(({ type }) => type === layer.type) ?? standIn;
    if (!heir) return [];
    free.delete(heir);
    return [[layer, heir]];
  });
}

function onlyText<Layer extends NamedLayer>(layers: readonly Layer[]): Layer | undefined {
  const [text, ...others] = layers.filter(({ type }) => type === 'TEXT');
  return others.length ? undefined : text;
}
