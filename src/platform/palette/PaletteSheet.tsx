/*
 * Shows the open palette as a modal dialog with a search field, tabs for its two modes and the
 * list of matching commands. The mode, the query and the selected index are its state; the visible
 * commands are worked out from them at each render. The index counts within the visible commands,
 * so a new query or mode sets it anew. Keys arrive through a capturing listener on the window and
 * clicks through the list, and both ways of running a command end in `choose`, which closes the
 * palette first.
 */
import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { XIcon } from '@phosphor-icons/react/dist/csr/X';
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isApplePlatform, isForInputMethod, keyName, searchForm } from '#basics';
import { closeBeside } from '../pieces/closeBeside';
import { IconButton } from '../pieces/IconButton';
import { Tabs } from '../pieces/Tabs';
import { useModalSurface } from '../pieces/useModalSurface';
import { useSoftLeave } from '../pieces/useSoftLeave';
import { translate } from '../texts/translate';
import { filterCommands } from './filterCommands';
import type { PaletteCommand, PaletteMode } from './PaletteCommand';
import { optionId, PaletteList } from './PaletteList';
import styles from './PaletteSheet.module.css';
import { formatShortcut } from './shortcutLabels';
import { isCommandPaletteKey, isShortcutHelpKey } from './shortcuts';

interface PaletteSheetProps {
  startMode: PaletteMode;
  commands: readonly PaletteCommand[];
  adviceFor?: (query: string) => ReactNode;
  onClose(): void;
}

/** The open palette. The focus stays in its search field while the arrow keys go through the list. */
export function PaletteSheet({ startMode, commands, adviceFor, onClose }: PaletteSheetProps) {
  const backdrop = useRef<HTMLDivElement>(null);
  const sheet = useRef<HTMLDivElement>(null);
  const search = useRef<HTMLInputElement>(null);
  const listId = useId();
  // The prop counts only at mounting. CommandPalette uses the mode as the key, so another start
  // mode mounts a new sheet.
  const [mode, setMode] = useState(startMode);
  const [query, setQuery] = useState('');
  const [selected, setSelected] = useState(0);
  const [isApple] = useState(isApplePlatform);
  const listed = mode === 'shortcuts' ? commands.filter(({ shortcut }) => shortcut) : commands;
  const visible = filterCommands(listed, query);

  useModalSurface(sheet, onClose);
  useSoftLeave(backdrop);
  useEffect(() => {
    // Until this frame comes, the key handler below moves the focus itself if the sheet has it.
    // The cleanup drops the request when the sheet unmounts first.
    const frame = requestAnimationFrame(() => search.current?.focus());
    return () => cancelAnimationFrame(frame);
  }, []);

  function switchTo(next: PaletteMode) {
    setMode(next);
    // The query stays but the list changes, so the old index could point at another command or
    // past the end.
    setSelected(0);
  }

  function choose(command: PaletteCommand | undefined) {
    // Rows are only marked with aria-disabled and still take clicks, so disabled commands have to
    // be stopped here. The command is undefined when the index points past the list.
    if (!command || command.disabled) return;
    // The action finds the page as it was before the palette opened, with the focus where it had been.
    flushSync(onClose);
    // flushSync has applied the parent's state change by now. With a plain onClose() the sheet
    // would still be mounted while the command runs.
    command.run();
  }

  useFirstKeys((event) => {
    // The first letters can come before the frame that gives the field the focus.
    if (document.activeElement === sheet.current) search.current?.focus();
    if (isForInputMethod(event)) return;
    const key = keyName(event);
    const asked = modeAskedFor(event);
    if (key === 'escape' || asked) {
      event.preventDefault();
      // The listener sits on the window in the capture phase, so stopping here keeps Escape from
      // also closing a dialog beneath the palette.
      event.stopImmediatePropagation();
      // Escape asks for no mode and closes. A mode's own key switches to it, or closes the palette
      // when that mode is already shown.
      if (asked && asked !== mode) switchTo(asked);
      else onClose();
    } else if (visible.length) {
      const step = { arrowdown: 1, arrowup: -1 }[key];
      // On a button that has the focus, Enter presses that button.
      const runs = key === 'enter' && !(event.target instanceof HTMLButtonElement);
      if (step || runs) event.preventDefault();
      // Adding the length keeps the sum from going negative, as % keeps the sign in JavaScript:
      // with four commands, up from 0 gives (0 - 1 + 4) % 4 = 3. An empty list never gets here,
      // where % 0 would give NaN.
      if (step) setSelected((selected + step + visible.length) % visible.length);
      else if (runs) choose(visible[selected]);
    }
  });

  // Mouse presses outside the search field lose their default action, so clicking a row or a tab
  // doesn't take the focus from the field.
  return (
    <div ref={backdrop} className={styles.backdrop} onPointerDown={closeBeside(onClose)}>
      <div
        ref={sheet}
        role="dialog"
        aria-modal="true"
        aria-label={translate('Палитра супер-команд')}
        tabIndex={-1}
        className={styles.sheet}
        onMouseDown={(event) => event.target !== search.current && event.preventDefault()}
      >
        <div className={styles.search}>
          <MagnifyingGlassIcon />
          <input
            ref={search}
            role="combobox"
            aria-expanded={visible.length > 0}
            aria-controls={listId}
            aria-activedescendant={optionId(listId, selected)}
            aria-label={translate('Поиск команд, эффектов и шорткатов…')}
            placeholder={translate('Поиск команд, эффектов и шорткатов…')}
            autoComplete="off"
            spellCheck={false}
            value={query}
            onChange={({ target }) => {
              setQuery(target.value);
              // Filters with the new text, since `visible` still belongs to the old query until
              // the next render.
              setSelected(placeOfNamed(filterCommands(listed, target.value), target.value));
            }}
          />
          <IconButton label={translate('Закрыть')} onClick={onClose}>
            <XIcon />
          </IconButton>
        </div>
        <Tabs
          label={translate('Палитра супер-команд')}
          tabs={[
            { id: 'commands', name: translate('Команды') },
            { id: 'shortcuts', name: translate('Горячие клавиши') },
          ]}
          chosen={mode}
          onChoose={switchTo}
          className={styles.tabs}
        />
        <PaletteList
          id={listId}
          commands={visible}
          advice={adviceFor?.(query)}
          selected={selected}
          mode={mode}
          isApple={isApple}
          onSelect={setSelected}
          onChoose={choose}
        />
        <footer className={styles.footer}>
          <span>
            {translate('? — все горячие клавиши')} · {formatShortcut('Mod+K', isApple)} — {translate('поиск команд')} ·{' '}
            <span className={styles.languages}>{translate('RU / EN / UK')}</span>
          </span>
          <span>{isApple ? 'macOS ⌘' : 'Windows / Linux Ctrl'}</span>
        </footer>
      </div>
    </div>
  );
}

/** Of the command whose whole name was typed, since others may have it among their keywords; else the first place. */
function placeOfNamed(commands: readonly PaletteCommand[], query: string): number {
  // Both sides go through searchForm, so they are compared in the same form. Without an equal
  // label findIndex gives -1, which becomes place 0.
  const name = searchForm(query);
  return Math.max(
    0,
    commands.findIndex(({ label }) => searchForm(label) === name),
  );
}

/** The mode that a key press opens, or closes when it's open. A plain question mark is typed into the search. */
function modeAskedFor(event: KeyboardEvent): PaletteMode | undefined {
  if (isCommandPaletteKey(event)) return 'commands';
  // isShortcutHelpKey alone would also accept a plain question mark, which must stay typable here.
  return (event.metaKey || event.ctrlKey) && isShortcutHelpKey(event) ? 'shortcuts' : undefined;
}

/** Hears of every key press before the page's other handlers. */
function useFirstKeys(onKeyDown: (event: KeyboardEvent) => void): void {
  const latest = useRef(onKeyDown);
  // The effect subscribes once, so the listener calls through this ref. Otherwise it would keep
  // the first render's query and selection.
  latest.current = onKeyDown;
  useEffect(() => {
    const listen = (event: KeyboardEvent) => latest.current(event);
    addEventListener('keydown', listen, true);
    return () => removeEventListener('keydown', listen, true);
  }, []);
}
