/*
 * A dialog that lists font families, narrows them by a search and hands the chosen one to the
 * caller. The families are loaded once when it opens, with a spinner until they arrive; then the
 * chosen row is scrolled to the middle. Closing is left to the caller, also after a choice. Arrow
 * keys move the focus through the search field and the rows, and Enter in the field takes the
 * first match.
 */
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { isForInputMethod, textMatches } from '#basics';
import { fontManager } from '#design/text';
import { translate } from '#platform';
import { ListRow, ModalDialog, Spinner, TextField } from '#platform/ui';
import styles from './FontField.module.css';

interface FontPickerProps {
  chosen: string | undefined;
  onChoose(family: string): void;
  onClose(): void;
}

/** All fonts that can be had, each with some of its letters. The browser asks whether the device's may be read. */
export function FontPicker({ chosen, onChoose, onClose }: FontPickerProps) {
  const [families, setFamilies] = useState<readonly string[]>();
  const [query, setQuery] = useState('');
  const picker = useRef<HTMLDivElement>(null);

  useEffect(() => {
    // On phones the keyboard would lie over the fonts.
    if (matchMedia('(pointer: fine)').matches) picker.current?.querySelector('input')?.focus();
    listFamilies().then(setFamilies);
  }, []);
  // Waits for the families, since there are no rows before. It doesn't depend on the query, so
  // typing never scrolls the list.
  useEffect(() => {
    if (families) picker.current?.querySelector('[aria-current]')?.scrollIntoView({ block: 'center' });
  }, [families]);

  // A chosen font that isn't among the families is added at the end, and one that is doesn't show
  // twice. Without a chosen one, the empty array vanishes in `flat`.
  const all = families && [...new Set([...families, chosen ?? []].flat())];
  const found = all?.filter((family) => textMatches(family, query));
  // Read only once the families are there, because asking for them may change the access.
  const hint = families && accessHints[fontManager.localAccessState()];

  function onKeyDown(event: KeyboardEvent<HTMLDivElement>): void {
    // While an input method composes, arrows and Enter belong to its suggestions.
    if (isForInputMethod(event.nativeEvent)) return;
    const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
    const isSearching = event.target instanceof HTMLInputElement;
    if (step) {
      const stops = [...event.currentTarget.querySelectorAll<HTMLElement>('input, button')];
      // Goes round at both ends. With five stops, down from the last gives 5 % 5 = 0, the first;
      // up from the first gives -1, which `at` takes as the last.
      stops.at((stops.indexOf(event.target as HTMLElement) + step) % stops.length)?.focus();
    } else if (event.key === 'Enter' && isSearching && query.trim() && found?.length) onChoose(found[0]);
    else return;
    // Reached only by keys that were handled. Enter on a row returns above and so still presses
    // its button.
    event.preventDefault();
  }

  return (
    <ModalDialog title={translate('Шрифт')} onClose={onClose}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the arrow keys lead through the controls inside */}
      <div ref={picker} className={styles.picker} onKeyDown={onKeyDown}>
        <TextField
          type="search"
          icon={<MagnifyingGlassIcon />}
          className={styles.search}
          aria-label={translate('Поиск шрифтов')}
          placeholder={translate('Найти шрифт')}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
        />
        {!found && <Spinner />}
        {found?.map((family) => (
          <ListRow
            key={family}
            className={styles.row}
            aside={
              <span style={{ fontFamily: `${JSON.stringify(family)}, var(--font)` }}>{translate('Aa Яя 12')}</span>
            }
            {...(family === chosen && { mark: 'chosen', 'aria-current': true })}
            onClick={() => onChoose(family)}
          >
            {family}
          </ListRow>
        ))}
        {found?.length === 0 && <p className={styles.hint}>{translate('Шрифты не найдены')}</p>}
        {hint && <p className={styles.hint}>{translate(hint)}</p>}
      </div>
    </ModalDialog>
  );
}

/** Whoever refused may have thought better of it. */
async function listFamilies(): Promise<readonly string[]> {
  if (fontManager.localAccessState() === 'denied') await fontManager.requestLocalFontAccess();
  return fontManager.listFamilies();
}

/**
 * null means that there is nothing to tell.
 */
const accessHints = {
  prompt: null,
  granted: null,
  denied: 'Чтобы увидеть шрифты устройства, разрешите к ним доступ в настройках сайта.',
  unsupported: 'Шрифты устройства доступны в Chrome и Edge на компьютере.',
} as const;
