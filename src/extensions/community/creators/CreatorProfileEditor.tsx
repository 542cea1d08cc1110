/*
 * Offers two rows, one for editing the public profile and one for the publication figures, and
 * picks for each between a sheet of the host shell and one of the studio. Both go through `open`,
 * which lets one opening run at a time and turns failures into notices. A saved profile ends in
 * `finish`, whichever sheet it came from. Since every request or host sheet may outlast the user's
 * interest, `isWanted` is asked again after the waits before anything is shown or passed on.
 */
import { ChartBarIcon } from '@phosphor-icons/react/dist/csr/ChartBar';
import { PencilSimpleIcon } from '@phosphor-icons/react/dist/csr/PencilSimple';
import { useState } from 'react';
import { getCreatorAnalytics, getProfile } from '#cloud';
import { type AccountUser, type CreatorProfile, failureMessage, isAbort, translate } from '#platform';
import { ListRow, Spinner } from '#platform/ui';
import { useIsWanted } from '../useIsWanted';
import { hasHostSheet, mostHostItems, presentProfile, presentStatistics } from './creatorSheets';
import { ProfileSheet } from './ProfileSheet';
import { StatisticsSheet } from './StatisticsSheet';
import { saveProfile } from './saveProfile';

interface CreatorProfileEditorProps {
  user: AccountUser;
  isCurrent(): boolean;
  onUserChanged(user: AccountUser): void;
  notify(text: string): void;
}

/** The ways to the signed-in user's public profile and to the figures of their publications. */
export function CreatorProfileEditor({ user, isCurrent, onUserChanged, notify }: CreatorProfileEditorProps) {
  const [sheet, setSheet] = useState<OpenSheet | null>(null);
  const [isOpening, setOpening] = useState(false);
  const isWanted = useIsWanted(isCurrent);
  const close = () => setSheet(null);

  function finish(changed: AccountUser): void {
    if (!isWanted()) return;
    onUserChanged(changed);
    close();
    notify('Профиль сохранён');
  }

  async function openProfile(): Promise<void> {
    // The studio's sheet loads the profile itself, so nothing is fetched here for it.
    if (!hasHostSheet('presentCreatorProfile')) return setSheet({ name: 'profile' });
    const { profile } = await getProfile();
    // `edited` is false when the editor was no longer wanted after loading, and undefined when the
    // sheet was dismissed or its data didn't fit the schema. Wantedness is checked again
    // afterwards because the sheet may stay open for up to ten minutes.
    const edited = isWanted() && (await presentProfile(profile));
    if (!edited || !isWanted()) return;
    // Covers the saving only. A failure to load the profile or to present the sheet goes on to
    // `open`, which tells it as a notice.
    try {
      finish(await saveProfile(edited));
    } catch (failure) {
      // Here the user can mend what the host shell's sheet has let through.
      setSheet({ name: 'profile', draft: edited, reason: failureMessage(failure) });
    }
  }

  async function openStatistics(): Promise<void> {
    if (!hasHostSheet('presentCreatorStats')) return setSheet({ name: 'statistics' });
    // The number of items decides who shows them, so they are fetched first: 50 still go to the
    // host shell, 51 to the studio's sheet, which then asks for the figures itself.
    const statistics = await getCreatorAnalytics();
    if (!isWanted()) return;
    if (statistics.items.length <= mostHostItems) await presentStatistics(statistics);
    else setSheet({ name: 'statistics' });
  }

  async function open(show: () => Promise<void>): Promise<void> {
    if (isOpening || !isCurrent()) return;
    setOpening(true);
    try {
      await show();
    } catch (failure) {
      // An abort is not reported, nor is a failure that comes after the editor has stopped being
      // wanted.
      if (isWanted() && !isAbort(failure)) notify(failureMessage(failure));
    }
    // The catch swallows every failure of `show`, so this is reached either way and the rows can
    // be pressed again.
    setOpening(false);
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form
    <div role="group" aria-label={translate('Профиль и публикации')}>
      <ListRow mark="leads" icon={<PencilSimpleIcon />} disabled={isOpening} onClick={() => open(openProfile)}>
        {translate('Изменить профиль')}
      </ListRow>
      <ListRow
        mark="leads"
        icon={isOpening ? <Spinner /> : <ChartBarIcon />}
        disabled={isOpening}
        onClick={() => open(openStatistics)}
      >
        {translate('Статистика публикаций')}
      </ListRow>
      {sheet?.name === 'profile' && <ProfileSheet {...sheet} user={user} onSaved={finish} onClose={close} />}
      {sheet?.name === 'statistics' && <StatisticsSheet onClose={close} />}
    </div>
  );
}

/**
 * `draft` and `reason` are set together, after a failed save of the host sheet's result. Without
 * them the form starts from the server's profile.
 */
type OpenSheet = { name: 'statistics' } | { name: 'profile'; draft?: CreatorProfile; reason?: string };
