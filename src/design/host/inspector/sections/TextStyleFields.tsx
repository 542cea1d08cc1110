/*
 * Lets texts follow a shared style, and creates, updates, renames and deletes such styles. A style
 * is itself a node of the graph: the select and the editor calls use its node id, while texts
 * refer to it by its source id. The component remembers which style the first text last followed,
 * so that a text that has let go of it can pass its new look back. Saving and deleting each run as
 * one recorded step.
 */
import { ArrowsClockwiseIcon } from '@phosphor-icons/react/dist/csr/ArrowsClockwise';
import { MinusIcon } from '@phosphor-icons/react/dist/csr/Minus';
import { PlusIcon } from '@phosphor-icons/react/dist/csr/Plus';
import { useState } from 'react';
import { type DesignNode, type NodeChanges, TEXT_STYLE_KEYS } from '#design/scene';
import { translate } from '#platform';
import { IconButton } from '#platform/ui';
import { PropertySelect } from '../fields/PropertySelect';
import { TypedText } from '../fields/TypedText';
import { useJustAdded } from '../fields/useJustAdded';
import type { ValueEdit } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from './TextStyleFields.module.css';

interface TextStyleFieldsProps {
  layers: InspectedLayers;
  /** Changes all letters of the layers. */
  letters: ValueEdit<NodeChanges>;
}

/** The shared style that texts follow. A text that is changed lets go of it, and can then give the style its new look. */
export function TextStyleFields({ layers: { act, editor, node, nodes, shared }, letters }: TextStyleFieldsProps) {
  const [last, setLast] = useState<{ textId: string; styleId: string }>();
  const [newId, setNewId] = useJustAdded();
  // A node without a source id is left out, because texts would have nothing to refer to it by.
  const known = [...editor.graph.getAllNodes()].filter((each) => each.sharedStyleType === 'TEXT' && each.source.id);
  // Turns the source id held by a text into the style node. A missing id or one without a known
  // style finds nothing, and the text counts as having no style.
  const styleOf = (id: string | null | undefined) => known.find(({ source }) => id && source.id === id);
  const styleId = shared(({ textStyleId }) => styleOf(textStyleId)?.id ?? '');
  const chosen = known.find(({ id }) => id === styleId);
  // State is set during rendering, which React allows for a component's own state. The condition
  // must stay: once the pair is stored it is false, and without it the rendering would not end.
  if (chosen && (last?.textId !== node.id || last.styleId !== chosen.id))
    setLast({ textId: node.id, styleId: chosen.id });
  // If text t1 follows s1 and then loses its link, the stored pair still names both, and the
  // update button offers s1. Selecting t2 hides the button because the text differs, and so does
  // deleting s1.
  const left = !chosen && last?.textId === node.id ? known.find(({ id }) => id === last.styleId) : undefined;

  /** A style takes the look of the first text, and so do all texts that follow it or are selected. */
  function save(name: string, style?: DesignNode): void {
    act(() =>
      editor.recordStep(style ? 'Update style' : 'Add style', () => {
        const plan = { kind: 'TEXT', name, fields: lookOf(node), bindings: bindingsOf(node) } as const;
        // Without a style this is undefined and adds nothing to the plan, so a new style is made;
        // with one, its node id marks the style to update.
        const existing = style && { existingNodeId: style.id };
        const { styleNodeIds } = editor.importDesignTokens({ collections: [], styles: [{ ...plan, ...existing }] });
        if (!style) setNewId(styleNodeIds[0]);
        // The import returns node ids, but texts store the source id, so the node is looked up
        // again. If it has none, the texts stay unchanged.
        const textStyleId = editor.getNode(styleNodeIds[0])?.source.id;
        const look = lookOf(node);
        // All selected texts take the look of the first along with the link, so none of them
        // follows the style while looking different.
        if (textStyleId) for (const { id } of nodes) editor.updateNodeWithUndo(id, { ...look, textStyleId });
      }),
    );
  }

  /** The texts keep the look that they have. */
  function remove(style: DesignNode): void {
    act(() =>
      editor.recordStep('Delete style', () => {
        // Followers are searched in the whole graph, not just the selection, and are released
        // before the style node is deleted, so no text is left pointing at it. Just the link is
        // cleared, not the look.
        const followers = [...editor.graph.getAllNodes()].filter(({ textStyleId }) => textStyleId === style.source.id);
        for (const { id } of followers) editor.updateNodeWithUndo(id, { textStyleId: null });
        editor.deleteNodes([style.id]);
      }),
    );
  }

  // A new style is named by the number of known ones plus one: with two styles the name ends in 3.
  return (
    <>
      <div className={styles.line}>
        <PropertySelect
          label={translate('Стиль текста')}
          options={[{ id: '', name: translate('Без стиля') }, ...known]}
          value={styleId}
          onChange={(id) => {
            const style = known.find((each) => each.id === id);
            // Look and link go into one change. The entry without a style finds no node, so the
            // link alone is cleared and the letters stay as they are.
            letters.set(style ? { ...lookOf(style), textStyleId: style.source.id } : { textStyleId: null });
          }}
        />
        {left && (
          <IconButton
            label={translate('Обновить стиль «{name}»', { name: left.name })}
            onClick={() => save(left.name, left)}
          >
            <ArrowsClockwiseIcon />
          </IconButton>
        )}
        <IconButton
          label={translate('Создать стиль из текста')}
          onClick={() => save(`${translate('Стиль')} ${known.length + 1}`)}
        >
          <PlusIcon />
        </IconButton>
      </div>
      {chosen && (
        <div className={styles.line}>
          <TypedText
            key={chosen.id}
            label={translate('Название стиля')}
            caption={translate('Имя')}
            isNew={chosen.id === newId}
            value={chosen.name}
            onChange={(name) => act(() => editor.renameNode(chosen.id, name))}
          />
          <IconButton label={translate('Удалить стиль')} onClick={() => remove(chosen)}>
            <MinusIcon />
          </IconButton>
        </div>
      )}
    </>
  );
}

function lookOf(text: DesignNode): Partial<DesignNode> {
  // The copy is deep, so nested values are not shared between the text and the style or between
  // several texts.
  return structuredClone(Object.fromEntries(Object.entries(text).filter(([field]) => TEXT_STYLE_KEYS.has(field))));
}

/** The variables that its letters follow, such as one for their size. */
function bindingsOf({ boundVariables }: DesignNode) {
  const bindings = Object.entries(boundVariables).filter(([field]) => TEXT_STYLE_KEYS.has(field));
  // Wraps each variable id in the form that the import plan takes: a size bound to v1 becomes an
  // entry of kind variable with variableId v1.
  return Object.fromEntries(bindings.map(([field, variableId]) => [field, { kind: 'variable', variableId } as const]));
}
