/*
 * Puts together the effects panel: an optional heading with the layer choice, a note for a locked
 * layer, and three tabs for effects, motions and the layer's own stack. The owner's store says
 * what to show, and a panel model made from the owner carries the state of the tabs. That model
 * lives as long as one mounted EffectsOfLayer, whose key changes with the layer, the motions
 * request and the last added effect. The tab in the model's store selects the component that is
 * rendered with it.
 */
import { PuzzlePieceIcon } from '@phosphor-icons/react/dist/csr/PuzzlePiece';
import { useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import { EffectCatalog, motionPresets } from '#animation/document';
import { translate } from '#platform';
import { Button, Tabs } from '#platform/ui';
import { EffectCatalogue } from './catalogue/EffectCatalogue';
import { MotionCatalogue } from './catalogue/MotionCatalogue';
import { createEffectsPanel } from './createEffectsPanel';
import { EffectStack } from './EffectStack';
import styles from './EffectsPanel.module.css';
import type { EffectsPanelOwner } from './EffectsPanelOwner';
import { LayerSelect } from './LayerSelect';
import { useEffectsPanel } from './useEffectsPanel';

interface EffectsPanelProps {
  owner: EffectsPanelOwner;
  /** Whoever shows the panel has the `LayerSelect` in a heading above it. */
  hasHeading: boolean;
}

/** Effects, looks and motions to put on a layer, and the effects that it has. */
export function EffectsPanel({ owner, hasHeading }: EffectsPanelProps) {
  // The selector builds a new object each time, so useShallow is needed to compare its fields.
  // Without a layer, both layerId and isLocked are undefined and no locked note appears.
  const { layerId, isLocked, offersMotions, addedEffectId } = useStore(
    owner.shown,
    useShallow(({ layer, offersMotions, addedEffectId }) => ({
      layerId: layer?.id,
      isLocked: layer?.locked,
      offersMotions,
      addedEffectId,
    })),
  );
  // The key joins three values, so a change of any one discards the tab contents and their model.
  // Adding effect e1 to layer a turns "a false undefined" into "a false e1", which remounts the
  // contents although the layer is the same.
  return (
    // The page body, so that pictures are drawn a little before they come into view.
    <section data-page-body aria-label={translate('Эффекты')} className={styles.panel}>
      {!hasHeading && <Heading owner={owner} />}
      {isLocked && <p className={styles.note}>{translate('Слой заблокирован')}</p>}
      <EffectsOfLayer key={`${layerId} ${offersMotions} ${addedEffectId}`} owner={owner} />
    </section>
  );
}

/**
 * Subscribes to everything that is shown, as the choice of layers needs the whole composition with
 * names and locks.
 */
function Heading({ owner }: { owner: EffectsPanelOwner }) {
  const { layer, view } = useStore(owner.shown);
  return (
    <header className={styles.header}>
      <LayerSelect layer={layer} view={view} onSelectLayer={owner.onSelectLayer} />
      <Button kind="quiet" icon={<PuzzlePieceIcon />} onClick={owner.onAddons}>
        {translate('Дополнения')}
      </Button>
    </header>
  );
}

function EffectsOfLayer({ owner }: { owner: EffectsPanelOwner }) {
  // The initializer runs once for a mounted component, so the model stays the same over
  // renderings. A different owner alone would not replace it; the key given by EffectsPanel does.
  const [panel] = useState(() => createEffectsPanel(owner));
  const tab = useStore(panel.store, (state) => state.tab);
  const tabs = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab begins at its top
  useLayoutEffect(() => {
    // The nearest section is the scrolling panel around the tabs. A layout effect does this before
    // the browser paints, so the new tab isn't seen at the old scroll position.
    tabs.current?.closest('section')?.scrollTo(0, 0);
  }, [tab]);
  const counts = {
    visual: EffectCatalog.length,
    motion: motionPresets.length,
    stack: useEffectsPanel(panel, ({ layer }) => layer?.effects?.length ?? 0),
  };
  const Tab = tabParts[tab];
  return (
    <>
      <div ref={tabs} className={styles.tabs}>
        <Tabs
          label={translate('Раздел эффектов')}
          tabs={tabNames.map(({ id, name }) => ({ id, name: `${translate(name)} ${counts[id]}` }))}
          chosen={tab}
          onChoose={panel.showTab}
        />
      </div>
      <Tab panel={panel} />
    </>
  );
}

const tabNames = [
  { id: 'visual', name: 'Обработка' },
  { id: 'motion', name: 'Движение' },
  { id: 'stack', name: 'На слое' },
] as const;

/**
 * The ids in tabNames, the keys here and those of the counts must agree: a new tab needs an entry
 * in all three.
 */
const tabParts = { visual: EffectCatalogue, motion: MotionCatalogue, stack: EffectStack };
