/*
 * Lays out the settings page: the account card, a group of sections and a group of places to find
 * help. The rows hold no settings themselves. Most open the 'settingsDetail' overlay with the name
 * of a section, which `SettingsDetail` looks up, while the others open the help or an outside
 * link.
 */
import { deployment, openExternalUrl, translate, uiLanguages } from '#platform';
import { classNames, GlyphIcon, type GlyphName, ListRow, usePreferences } from '#platform/ui';
import type { SettingsSection } from '../../studio/StudioState';
import { useStudio } from '../../studio/useStudio';
import { PageBody } from '../PageBody';
import { PageHeading } from '../PageHeading';
import { AccountCard } from './AccountCard';
import styles from './SettingsPage.module.css';

/** The account, the settings and where to find help. */
export function SettingsPage() {
  const { pages } = useStudio();
  const { language } = usePreferences();
  // Affects the styling alone; `AccountCard` reads the account for itself.
  const isGuest = useStudio((state) => state.account.user === null);
  // The current language under the name that `uiLanguages` gives it, shown beside the 'Language'
  // row. Without a match it is undefined and nothing stands there.
  const ownName = uiLanguages.find(({ id }) => id === language)?.name;
  // Returns a handler instead of opening at once. `open('Language')` runs during the render, and
  // just a click on the row calls `openOverlay('settingsDetail', 'Language')`.
  const open = (section: SettingsSection) => () => pages.openOverlay('settingsDetail', section);
  return (
    <PageBody>
      <PageHeading>{translate('Settings')}</PageHeading>
      <div className={classNames(styles.page, isGuest && styles.guest)}>
        <AccountCard />
        <div className={styles.group}>
          {sections.map(({ name, glyph }) => (
            <ListRow
              key={name}
              mark="leads"
              icon={<GlyphIcon name={glyph} size={18} />}
              {...(name === 'Language' && { aside: ownName })}
              onClick={open(name)}
            >
              {translate(name)}
            </ListRow>
          ))}
        </div>
        <div className={styles.group}>
          {deployment.communityChat && (
            <ListRow
              mark="leads"
              icon={<GlyphIcon name="chat" size={18} />}
              onClick={() => openExternalUrl(deployment.communityChat)}
            >
              {translate('Frestovane Community')}
            </ListRow>
          )}
          <ListRow mark="leads" icon={<GlyphIcon name="help" size={18} />} onClick={() => pages.openOverlay('help')}>
            {translate('Frestovane FAQ')}
          </ListRow>
          <ListRow mark="leads" icon={<GlyphIcon name="features" size={18} />} onClick={open('Frestovane Features')}>
            {translate('Frestovane Features')}
          </ListRow>
        </div>
      </div>
    </PageBody>
  );
}

/**
 * The first group in its order. Each name is the React key, the source text of the label and the
 * section to open, so rewording one here means changing `SettingsSection` and the table in
 * `SettingsDetail` too. 'Frestovane Features' is a section as well, but has its row in the second
 * group.
 */
const sections: readonly { name: SettingsSection; glyph: GlyphName }[] = [
  { name: 'Notifications and Sounds', glyph: 'notifications' },
  { name: 'Privacy and Security', glyph: 'privacy' },
  { name: 'Data and Storage', glyph: 'storage' },
  { name: 'Appearance', glyph: 'appearance' },
  { name: 'Language', glyph: 'language' },
];
