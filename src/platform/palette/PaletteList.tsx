import { MagnifyingGlassIcon } from '@phosphor-icons/react/dist/csr/MagnifyingGlass';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { translate } from '../texts/translate';
import type { PaletteCommand, PaletteMode } from './PaletteCommand';
import styles from './PaletteList.module.css';
import { formatShortcut, shortcutKeyLabels } from './shortcutLabels';

interface PaletteListProps {
  id: string;
  commands: readonly PaletteCommand[];
  /** Stands below them, or in their place. */
  advice: ReactNode;
  /** Counts the commands in their own order. */
  selected: number;
  mode: PaletteMode;
  isApple: boolean;
  onSelect(index: number): void;
  onChoose(command: PaletteCommand): void;
}

/** The commands under the titles of their groups. */
export function PaletteList({ id, commands, advice, selected, mode, isApple, onSelect, onChoose }: PaletteListProps) {
  const list = useRef<HTMLDivElement>(null);
  const selectedId = commands[selected]?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another selected command comes into view
  useLayoutEffect(() => {
    list.current?.querySelector('[aria-selected="true"]')?.scrollIntoView({ block: 'nearest' });
  }, [selectedId, mode]);

  return (
    <div ref={list} id={id} role="listbox" aria-label={translate('Команды')} data-mode={mode} className={styles.list}>
      {!commands.length && (
        <p className={styles.nothing}>
          <MagnifyingGlassIcon />
          {translate('Ничего не найдено')}
          {advice && <span>{advice}</span>}
        </p>
      )}
      {[...groupsOf(commands)].map(([category, indices]) => (
        // biome-ignore lint/a11y/useSemanticElements: a list box knows only this role for the groups of its options
        <div key={category} role="group" aria-label={category}>
          <div className={styles.category} aria-hidden="true">
            {category}
          </div>
          {indices.map((index) => {
            const command = commands[index];
            return (
              <button
                key={command.id}
                type="button"
                id={optionId(id, index)}
                role="option"
                aria-label={nameOf(command, isApple)}
                aria-selected={index === selected}
                aria-disabled={command.disabled}
                tabIndex={-1}
                className={styles.command}
                onPointerMove={() => onSelect(index)}
                onClick={() => onChoose(command)}
              >
                {command.label}
                {command.obstacle && <span className={styles.obstacle}>{command.obstacle}</span>}
                {command.shortcut && (
                  <span aria-hidden="true" className={styles.keys}>
                    {shortcutKeyLabels(command.shortcut, isApple).map((key) => (
                      <kbd key={key}>{key}</kbd>
                    ))}
                  </span>
                )}
              </button>
            );
          })}
        </div>
      ))}
      {commands.length > 0 && advice && <p className={styles.advice}>{advice}</p>}
    </div>
  );
}

/** The id by which the search field names the selected command to people who don't see it. */
export function optionId(listId: string, index: number): string {
  return `${listId}-${index}`;
}

function nameOf({ label, obstacle, shortcut }: PaletteCommand, isApple: boolean): string {
  return [label, obstacle ?? [], shortcut ? formatShortcut(shortcut, isApple) : []].flat().join(', ');
}

/** The indices of the commands in each category, by first occurrence. */
function groupsOf(commands: readonly PaletteCommand[]): Map<string, number[]> {
  const groups = new Map<string, number[]>();
  for (const [index, { category }] of commands.entries())
    groups.set(category, [...(groups.get(category) ?? []), index]);
  return groups;
}
