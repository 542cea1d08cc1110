/*
 * Lays out the sections that edit the selected layers. Each gets an `InspectedLayers`: some the
 * whole selection, others a narrowed one with just the layers they apply to. Sections with nothing
 * to edit are left out here when their narrowed selection is null or their condition fails. The
 * name is edited here directly, and the other values in the sections.
 */
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { TypedText } from './fields/TypedText';
import type { InspectedLayers } from './InspectedLayers';
import styles from './Inspector.module.css';
import { paintedLayers } from './paintedLayers';
import { AlignButtons } from './sections/AlignButtons';
import { AutoLayoutSection } from './sections/AutoLayoutSection';
import { BindingSection } from './sections/BindingSection';
import { DistributeButtons } from './sections/DistributeButtons';
import { EffectsSection } from './sections/EffectsSection';
import { ModeFields } from './sections/ModeFields';
import { FillsSection, StrokesSection } from './sections/PaintsSection';
import { PlacementSection } from './sections/PlacementSection';
import { PositionSection } from './sections/PositionSection';
import { StructureSection } from './sections/StructureSection';
import { TextSection } from './sections/TextSection';
import { VariantsSection } from './sections/VariantsSection';

/** All that can be set about the selected layers. What differs among them says so, and a new value goes to all. */
export function Inspector({ layers, isShown }: { layers: InspectedLayers; isShown: boolean }) {
  // A single layer directly on the page has nothing to be aligned to, so its buttons get the idle
  // look. Distributing is offered from three layers on.
  const { act, editor, node, nodes, isInContainer } = layers;
  // null without any text among the layers, and then there is no text section. With two texts and
  // a rectangle selected, the section shows and changes just the two texts.
  const texts = layers.only(({ type }) => type === 'TEXT');
  const filled = paintedLayers(layers, 'fills');
  const stroked = paintedLayers(layers, 'strokes');
  return (
    <div className={styles.inspector}>
      <div className={classNames(nodes.length === 1 && !isInContainer && styles.idle)}>
        <AlignButtons layers={layers}>{nodes.length > 2 && <DistributeButtons asIcons layers={layers} />}</AlignButtons>
      </div>
      <TypedText
        key={node.id}
        label={translate('Название слоя')}
        caption={nodes.length > 1 ? translate('Выбрано слоёв: {count}', { count: nodes.length }) : translate('Слой')}
        value={layers.shared(({ name }) => name)}
        onChange={(name) =>
          act(() =>
            editor.recordStep('Rename', () => {
              // All renames lie in one recorded step, so that a single undo brings back every
              // name.
              for (const { id } of nodes) editor.renameNode(id, name);
            }),
          )
        }
      />
      <PositionSection layers={layers} />
      {nodes.every(({ type }) => modeTypes.has(type)) && <ModeFields layers={layers} />}
      {texts && <TextSection layers={texts} />}
      {filled && <FillsSection layers={filled} hasHandles={isShown} />}
      {stroked && <StrokesSection layers={stroked} hasHandles={isShown} />}
      <EffectsSection layers={layers} />
      <AutoLayoutSection layers={layers} />
      <PlacementSection layers={layers} />
      <VariantsSection layers={layers} />
      {editor.getVariableCount() > 0 && <BindingSection layers={layers} />}
      <StructureSection layers={layers} />
    </div>
  );
}

/**
 * Every selected layer has to be one of these for the mode fields to show; a single text or
 * rectangle among them hides the fields.
 */
const modeTypes: ReadonlySet<string> = new Set(['FRAME', 'SECTION', 'COMPONENT', 'COMPONENT_SET', 'INSTANCE']);
