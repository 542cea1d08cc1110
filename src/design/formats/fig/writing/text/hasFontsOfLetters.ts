import type { DesignNode, SceneGraph } from '#design/scene';
import { fontManager } from '#design/text';
import type * as Fig from '../../schema/FigRecords';
import { originNodeOf } from '../identity/instanceAddresses';
import { digestOf, fontsOfText } from './fontDigests';

/** Whether the letters that a text brought from its file were made with the very fonts that are loaded here, as those of the studio's own files are. */
export function hasFontsOfLetters(graph: SceneGraph, node: DesignNode): boolean {
  const { rawNodeFields } = recordedAs(graph, node).source.fig;
  const { fontMetaData = [] } = (rawNodeFields.derivedTextData ?? {}) as Fig.DerivedTextData;
  const used = new Set(fontMetaData.map(({ fontDigest }) => fontDigest?.join()));
  return [...fontsOfText(node).keys()].every((key) => {
    const [family, style] = key.split('|');
    const file = fontManager.loadedData(family, style);
    // What wasn't there when the letters were set, and isn't now, is shown in the same way.
    return used.has(file ? digestOf(file).join() : undefined);
  });
}

/** A layer in an instance has no record of its own: its component has it, also once the instance is detached. */
function recordedAs(graph: SceneGraph, node: DesignNode): DesignNode {
  const origin = graph.getNode(originNodeOf(graph, node.id) ?? '') ?? node;
  const followed = origin.source.format ? undefined : graph.getNode(origin.componentId ?? '');
  return followed ? recordedAs(graph, followed) : origin;
}
