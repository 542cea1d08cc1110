/*
 * Offers the language or the theme as a group of rows, of which the current one is marked. The
 * choice isn't kept here: a click writes it through `updatePreferences`, and `usePreferences`
 * brings the new value back to the rows.
 */
import { type Theme, translate, uiLanguages, updatePreferences } from '#platform';
import { ListRow, usePreferences } from '#platform/ui';
import styles from './AppearanceSettings.module.css';

/** Chooses the language, or the colours of the whole studio. */
export function AppearanceSettings({ section }: { section: 'appearance' | 'language' }) {
  // Each choice is a component of its own, so the hooks of one don't run while the other is shown.
  return section === 'language' ? <LanguageChoice /> : <ThemeChoice />;
}

/**
 * The names are shown as `uiLanguages` has them, without `translate`, so that users can find their
 * language whatever the interface speaks. `lang` lets a screen reader pronounce each name in its
 * own language.
 */
function LanguageChoice() {
  const { language } = usePreferences();
  return (
    <>
      {/* biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form */}
      <div role="group" aria-label={translate('Язык интерфейса')}>
        {uiLanguages.map(({ id, name }) => (
          <ListRow
            key={id}
            lang={id}
            {...(id === language && { mark: 'chosen' })}
            aria-pressed={id === language}
            onClick={() => updatePreferences({ language: id })}
          >
            {name}
          </ListRow>
        ))}
      </div>
      <p className={styles.note}>
        {translate(
          'Язык применяется ко всему интерфейсу. Названия ваших проектов и импортированные материалы не переводятся.',
        )}
      </p>
    </>
  );
}

/**
 * `aria-pressed` tells assistive technology what the mark tells the eye. With the theme 'dark',
 * that row alone has the mark and is pressed.
 */
function ThemeChoice() {
  const { theme } = usePreferences();
  return (
    <section>
      <h3 className={styles.heading}>{translate('Тема')}</h3>
      {/* biome-ignore lint/a11y/useSemanticElements: a field set belongs to a form */}
      <div role="group" aria-label={translate('Тема приложения')}>
        {themes.map(({ id, name, swatch }) => (
          <ListRow
            key={id}
            icon={<span className={styles.swatch} style={{ background: swatch }} />}
            {...(id === theme && { mark: 'chosen' })}
            aria-pressed={id === theme}
            onClick={() => updatePreferences({ theme: id })}
          >
            {translate(name)}
          </ListRow>
        ))}
      </div>
    </section>
  );
}

/**
 * The rows follow this order. The names are source texts that are translated at each render, so
 * they change with the language; a swatch is a plain CSS colour that stays the same in every
 * theme.
 */
const themes: readonly { id: Theme; name: string; swatch: string }[] = [
  { id: 'system', name: 'Как на устройстве', swatch: '#8e8e93' },
  { id: 'light', name: 'Светлая', swatch: '#fff' },
  { id: 'dark', name: 'Тёмная', swatch: '#2c2c2e' },
  { id: 'midnight', name: 'Полночь', swatch: '#000' },
];
