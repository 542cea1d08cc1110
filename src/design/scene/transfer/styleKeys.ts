import type { NodeGraph } from '../document/NodeGraph';
import { textKey } from '../identifiers/textKey';
import type { DesignNode } from '../nodes/DesignNode';

/** Gives each shared style a key by which it is known again, if its file has none for it. */
export function keyStyles(graph: NodeGraph): void {
  for (const style of graph.getAllNodes())
    if (style.sharedStyleType && style.source.id && !keyOfStyle(style))
      setStyleKey(graph, style, textKey(`style:${style.source.id}:${style.name}`));
}

/** By what files name it. */
export function keyOfStyle({ source }: DesignNode): unknown {
  return source.fig.rawNodeFields.key;
}

export function setStyleKey(graph: NodeGraph, { id, source }: DesignNode, key: string | undefined): void {
  const { key: _key, version: _version, ...kept } = source.fig.rawNodeFields;
  const rawNodeFields = key === undefined ? kept : { ...kept, key };
  graph.restoreNodeProperties(id, { source: { ...source, fig: { ...source.fig, rawNodeFields } } }, []);
}
