import { translate } from '#platform';
import { Button } from '#platform/ui';
import { componentCommands } from '../../commands/componentCommands';
import { booleanCommands, shapeCommands } from '../../commands/shapeCommands';
import { structureCommands } from '../../commands/structureCommands';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { FoldedSection } from '../Section';

/** Makes components, frames and joined shapes of the layers, and takes them apart again. */
export function StructureSection({ layers: { act, editor } }: { layers: InspectedLayers }) {
  const button = ({ id, label, isUsable, run }: StructuringCommand) => (
    <Button key={id} disabled={!isUsable(editor)} onClick={() => act(() => run(editor))}>
      {translate(label)}
    </Button>
  );
  return (
    <FoldedSection title={translate('Компоненты и структура')}>
      {() => (
        <>
          {commands.filter(({ id, isUsable }) => alwaysShown.has(id) || isUsable(editor)).map(button)}
          <div className={styles.pair}>{booleanCommands.map(button)}</div>
        </>
      )}
    </FoldedSection>
  );
}

/** Auto layout has a section of its own. */
const commands = [...structureCommands, ...componentCommands, ...shapeCommands].filter(({ id }) => id !== 'autolayout');
type StructuringCommand = (typeof commands | typeof booleanCommands)[number];

/** The others stand there when there is something to do for them. */
const alwaysShown: ReadonlySet<StructuringCommand['id']> = new Set(['component', 'frame-selection']);
