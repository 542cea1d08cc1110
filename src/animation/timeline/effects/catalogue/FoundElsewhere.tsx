/*
 * Offers a way over when a search also has hits in the catalogue that isn't open. The query runs
 * through the other catalogue, up to three of the names found go on a button, and its click
 * switches the tab in the panel's store.
 */
import { useStore } from 'zustand';
import { translate } from '#platform';
import { Button } from '#platform/ui';
import type { EffectsPanelModel } from '../createEffectsPanel';
import { findEffects, findMotions } from './findInCatalogue';

/** What the same search finds in the other catalogue: "bounce" is a motion, and nobody knows that beforehand. */
export function FoundElsewhere({ panel }: { panel: EffectsPanelModel }) {
  const { tab, query } = useStore(panel.store);
  if (!query.trim()) return null;
  // The chosen category belongs to the open tab, so the other catalogue is searched as a whole.
  const wanted = { query, category: 'all' };
  const isInEffects = tab === 'visual';
  const names = isInEffects
    ? findMotions(wanted).map(({ name }) => name)
    : findEffects(wanted).map(({ label }) => label);
  if (!names.length) return null;
  // Five hits give three names and "…"; three hits give three names without it.
  const shown = names.slice(0, 3).map((name) => translate(name));
  return (
    <Button
      kind="quiet"
      onClick={() => panel.store.setState({ tab: isInEffects ? 'motion' : 'visual', category: 'all' })}
    >
      {translate(isInEffects ? 'Среди движений: {names}' : 'Среди эффектов: {names}', {
        names: shown.join(', ') + (names.length > shown.length ? '…' : ''),
      })}
    </Button>
  );
}
