/*
 * Does the same random acts to a real text node and to a simple model of it, and compares the two
 * after each act. The model keeps a look for each letter and a kind for each line, while the node
 * has runs and paragraphs, which written translates into the terms of the model. Each act reads
 * the selection first, then moves the editor and the model by the same places. Undo and redo are
 * not modelled: they have to lead to a state seen before, which the model then takes over. The
 * seed decides the walk, so a failure can be repeated with the number in its message.
 */
import { expect, test } from 'vitest';
import { isDeepEqual } from '#basics';
import { characterStyles, type DesignNode, getParagraph, splitLines } from '#design/scene';
import type { KeyPress } from '#platform';
import { createChance } from '#platform/testing';
import { fontManager, loadLayoutEngine } from '..';
import { createTypingHost } from '../testing';
import { copiedTextType } from './copiedText';
import { createTextEditing } from './createTextEditing';
import { handleTextKey } from './handleTextKey';

/**
 * Both can be set from outside, to repeat a failure or walk further. Each unit of steps stands for
 * 20 acts, so 60 make 1200.
 */
const seed = Number(process.env.WALK_SEED ?? 1);
const steps = Number(process.env.WALK_STEPS ?? 60);

/** What is undefined looks like the text as a whole. */
interface Letter {
  /**
   * One sign is one place in the text, which holds because the walk writes nothing outside the
   * basic Latin letters, spaces and line ends.
   */
  readonly sign: string;
  readonly bold?: boolean;
  readonly underlined?: boolean;
}

type Look = 'bold' | 'underlined';

/**
 * Without a letter, as before the first or behind the last one, the look is empty and so that of
 * the whole text.
 */
const lookOf = ({ sign: _, ...look }: Partial<Letter> = {}) => look;

/** A text as somebody thinks of it who has never heard of runs: letters that each look somehow, and lines that are each of a kind, such as "u2". */
class Letters {
  letters: Letter[] = [];
  /**
   * One entry for each line, and never none, as an empty text still has a line.
   */
  kinds = ['-'];
  whole = { bold: false, underlined: false };
  clipboard: { text: string; letters?: Letter[]; kinds?: (string | null)[] } = { text: '' };
  /** Where letters go on that were just typed, and those that come in the place of what was just deleted. */
  #typed = { text: '', from: 0, place: -1 };
  #deleted = { letters: [] as Letter[], place: -1, look: {} as Partial<Letter> };

  get text(): string {
    return this.letters.map(({ sign }) => sign).join('');
  }

  lineAt(place: number): number {
    return this.text.slice(0, place).split('\n').length - 1;
  }

  write(start: number, end: number, text: string): void {
    // The looks and the last deletion are read before the letters are replaced, since they depend
    // on the old ones.
    const look = this.#lookFor(start, end);
    const first = lookOf(this.letters[start]);
    const before = isDeepEqual(this.letters, this.#deleted.letters) && this.#deleted;
    const from = this.#isGoingOn(end) ? Math.min(this.#typed.from, start) : start;
    this.#replace(
      start,
      end,
      [...text].map((sign) => ({ sign, ...look })),
    );
    // Typing that goes on keeps the start of its stretch. Its text is kept as well, so any other
    // change to the letters ends it.
    this.#typed = { text: this.text, from, place: start + text.length };
    if (text || start === end) return;
    // Several deletions at one place, as with Delete, keep the look of the first letter that went.
    // With Backspace the place moves, so the letter deleted last decides.
    this.#deleted = {
      letters: this.letters,
      place: start,
      look: before && before.place === start ? before.look : first,
    };
  }

  copy(start: number, end: number): void {
    const [letters, text] = [this.letters.slice(start, end), this.text.slice(start, end)];
    const all = splitLines(this.text);
    const kinds = splitLines(text).map((_, k) => {
      const line = this.lineAt(start) + k;
      // A line that is copied only in part has no kind to bring along.
      return all[line].start >= start && all[line].end <= end ? this.kinds[line] : null;
    });
    // A single plain line counts as a word, so pasting it into an item does not turn that into a
    // plain line.
    const isWord = kinds.length === 1 && kinds[0] === '-';
    const isPlain = letters.every((each) => isDeepEqual(lookOf(each), {})) && (isWord || kinds.every((kind) => !kind));
    this.clipboard = isPlain ? { text } : { text, letters, kinds: isWord ? [null] : kinds };
  }

  paste(start: number, end: number, isPlain: boolean): void {
    const { text, letters, kinds = [] } = this.clipboard;
    // Pasting starts anew: neither the typing before it nor what was deleted lends its look.
    this.#typed.place = this.#deleted.place = -1;
    if (isPlain || !letters) {
      if (text) this.write(start, end, text);
      return;
    }
    this.#replace(start, end, letters);
    const behind = start + letters.length;
    for (const [k, line] of splitLines(this.text).entries()) {
      const kind = kinds[k - this.lineAt(start)];
      // Only lines that lie wholly within what was pasted get their kind. The others keep what
      // #replace gave them.
      if (kind && line.start >= start && line.end <= behind) this.kinds[k] = kind;
    }
    // What is typed right behind the pasted letters goes on in the look of the last one.
    this.#typed = { text: this.text, from: start, place: behind };
  }

  toggle(look: Look, start: number, end: number): void {
    // Switches off only if each letter has the look already, by itself or from the text as a
    // whole.
    const isOn = !this.letters.slice(start, end).every((letter) => letter[look] ?? this.whole[look]);
    const isWhole = start === 0 && end === this.letters.length;
    if (isWhole) this.whole[look] = isOn;
    this.letters = this.letters.map((letter, k) => {
      if (k < start || k >= end) return letter;
      const { [look]: _, ...rest } = letter;
      // A look is written down only where it differs from the whole. In a plain text, switching
      // bold off removes the entry, while in a bold one it leaves false.
      return isWhole || (!isOn && !this.whole[look]) ? rest : { ...rest, [look]: isOn };
    });
  }

  list(start: number, end: number): void {
    // A selection that ends at the start of a line does not touch that line, so the place before
    // its end counts.
    const [first, last] = [this.lineAt(start), this.lineAt(Math.max(start, end - 1))];
    const isListed = this.kinds.slice(first, last + 1).every((kind) => kind !== '-');
    // Plain lines become items of the first level, and those that are items already keep theirs.
    for (let line = first; line <= last; line++)
      this.kinds[line] = isListed ? '-' : this.kinds[line].replace('-', 'u1');
  }

  indent(start: number, end: number, by: number): void {
    const [first, last] = [this.lineAt(start), this.lineAt(Math.max(start, end - 1))];
    // Levels stay between 1 and 5, and plain lines have none to change.
    const moved = (kind: string) => (kind === '-' ? kind : `u${Math.min(5, Math.max(1, Number(kind[1]) + by))}`);
    for (let line = first; line <= last; line++) this.kinds[line] = moved(this.kinds[line]);
  }

  #isGoingOn(place: number): boolean {
    const { text, from, place: end } = this.#typed;
    return from < end && end === place && text === this.text;
  }

  #lookFor(start: number, end: number): Partial<Letter> {
    // Letters that replace others look like the first of them. Next comes the look of what was
    // just deleted here, then that of the letter before, if typing goes on or both neighbours look
    // alike. Otherwise the letter looks like the whole text.
    if (start < end) return lookOf(this.letters[start]);
    if (start === this.#deleted.place && isDeepEqual(this.letters, this.#deleted.letters)) return this.#deleted.look;
    const [before, behind] = [lookOf(this.letters[start - 1]), lookOf(this.letters[start])];
    return this.#isGoingOn(start) || isDeepEqual(before, behind) ? before : {};
  }

  /** New lines are like the one in which they begin. Whole ones that go leave the next one alone, and others join it. */
  #replace(start: number, end: number, letters: readonly Letter[]): void {
    const [first, last] = [this.lineAt(start), this.lineAt(end)];
    const isLineStart = (place: number) => place === 0 || this.letters[place - 1].sign === '\n';
    // Kept before the kinds are overwritten. The last line stays as it is if the replaced part
    // ends at its start and the new letters end with a line end, or if whole lines go. Deleting a
    // lone line end, as in an empty item, joins the next line to this one.
    const next = this.kinds[last];
    const leaves =
      end > start &&
      isLineStart(end) &&
      (letters.length ? letters.at(-1)?.sign === '\n' : isLineStart(start) && end > start + 1);
    const lines = letters.filter(({ sign }) => sign === '\n').length;
    // The lines touched give way to as many as there are now, each of the kind of the first.
    this.kinds.splice(first, last - first + 1, ...Array(lines + 1).fill(this.kinds[first]));
    if (leaves) this.kinds[first + lines] = next;
    this.letters = this.letters.toSpliced(start, end - start, ...letters);
  }
}

test('letters keep their styles and lines their kinds, whatever is written around them', async () => {
  await loadLayoutEngine();
  await fontManager.familyFaces('Inter');
  const host = createTypingHost(null);
  const node = host.graph.createNode('TEXT', host.graph.getPages()[0].id, { fontFamily: 'Inter' });
  const clipboard = new Map<string, string>();
  // Without looks, an empty text replaces those of an earlier copy, so that they cannot be pasted
  // with the wrong letters.
  const editing = createTextEditing(host, async (text, looks = '') => {
    clipboard.set('text/plain', text).set(copiedTextType, looks);
  });
  const { textEditor, input } = editing;
  editing.startTextEditing(node.id);
  const press = (code: string, held: Partial<KeyPress> = {}) =>
    handleTextKey({ code, key: '', shiftKey: false, altKey: false, metaKey: false, ctrlKey: false, ...held }, editing);
  const [ctrl, ctrlShift] = [{ ctrlKey: true }, { ctrlKey: true, shiftKey: true }];

  const model = new Letters();
  // The untouched text is among the states, as undoing everything leads back to it.
  const seen = new Set([JSON.stringify(written(node))]);
  const chance = createChance(seed);
  const log: string[] = [];

  const acts: Readonly<Record<string, (start: number, end: number) => void>> = {
    type(start, end) {
      const word = chance.pick(['a', 'bc', 'def', ' ']);
      input.insertText(word);
      model.write(start, end, word);
    },
    enter(start, end) {
      press('Enter');
      const line = model.lineAt(start);
      const isEmpty = start === end && !model.text.split('\n')[line];
      // Enter in an empty item writes nothing: it goes up a level, or out of the list from the
      // first one.
      if (!isEmpty || model.kinds[line] === '-') model.write(start, end, '\n');
      else if (model.kinds[line] === 'u1') model.kinds[line] = '-';
      else model.indent(start, end, -1);
    },
    backspace(start, end) {
      press('Backspace');
      // At the very start nothing lies before the caret. Any selection ends behind 0, so it
      // passes.
      if (end) model.write(start === end ? start - 1 : start, end, '');
    },
    delete(start, end) {
      press('Delete');
      if (start < model.text.length) model.write(start, start === end ? end + 1 : end, '');
    },
    bold(start, end) {
      if (start === end) return;
      press('KeyB', ctrl);
      model.toggle('bold', start, end);
    },
    underline(start, end) {
      if (start === end) return;
      press('KeyU', ctrl);
      model.toggle('underlined', start, end);
    },
    list(start, end) {
      press('Digit8', ctrlShift);
      model.list(start, end);
    },
    indent(start, end) {
      press('Tab');
      model.indent(start, end, 1);
    },
    cut(start, end) {
      if (start === end) return;
      press('KeyX', ctrl);
      model.copy(start, end);
      model.write(start, end, '');
    },
    copy(start, end) {
      if (start === end) return;
      press('KeyC', ctrl);
      model.copy(start, end);
    },
    paste: (start, end) => paste(start, end, false),
    'paste plainly': (start, end) => paste(start, end, true),
    undo: () => travel('undo'),
    redo: () => travel('redo'),
  };

  function paste(start: number, end: number, isPlain: boolean): void {
    const text = clipboard.get('text/plain') ?? '';
    const styled = editing.copiedLetters(text, isPlain ? '' : (clipboard.get(copiedTextType) ?? ''));
    // Keeps the paste apart from the typing before it, as the model does by forgetting its places.
    input.beginAnew();
    if (styled) input.insertStyledText(styled);
    else if (text) input.insertText(text);
    model.paste(start, end, isPlain);
  }

  /** What comes back was there before, with all its styles. */
  function travel(way: 'undo' | 'redo'): void {
    host.undo[way]();
    expect(seen, `WALK_SEED=${seed}: ${log.slice(-12).join(', ')}`).toContain(JSON.stringify(written(node)));
    // How acts are joined into steps is unknown to the model, so it takes over what the node
    // shows.
    Object.assign(model, written(node));
  }

  for (let step = 1; step <= steps * 20; step++) {
    // Half of the acts go on where the last one left the caret, which is how stretches of typing
    // and deleting arise.
    if (chance.is(0.5)) {
      const [one, other] = [0, 0].map(() => chance.whole(0, node.text.length));
      textEditor.select(one, chance.is(0.5) ? other : null);
    }
    const [start, end] = textEditor.getRange();
    // Deleting is the only choice beyond 60 letters, which keeps the text short and the states
    // alike enough to meet edge cases.
    const name = node.text.length > 60 ? 'delete' : chance.pick(Object.keys(acts));
    // Noted before the act, so that the message also names the one that failed.
    log.push(`${name} ${start}-${end}`);
    acts[name](start, end);
    const { letters, kinds, whole } = model;
    expect(written(node), `WALK_SEED=${seed}, step ${step}: ${log.slice(-12).join(', ')}`).toEqual({
      letters,
      kinds,
      whole,
    });
    seen.add(JSON.stringify(written(node)));
  }
});

function written({
  text,
  styleRuns,
  textParagraphs,
  fontWeight,
  textDecoration,
}: DesignNode): Pick<Letters, 'letters' | 'kinds' | 'whole'> {
  const styles = characterStyles(styleRuns, text.length);
  return {
    letters: [...text].map((sign, k) => {
      // These stand for the letter alone and hide those of the node. Where a letter has none, the
      // entry is left out, just as in the model, so that texts of JSON can be compared.
      const { fontWeight, textDecoration } = styles[k];
      return {
        sign,
        ...(fontWeight && { bold: fontWeight >= 700 }),
        ...(textDecoration && { underlined: textDecoration === 'UNDERLINE' }),
      };
    }),
    kinds: splitLines(text).map((_, k) => {
      const { listType, indentation } = getParagraph(textParagraphs, k);
      return listType === 'NONE' ? '-' : `u${indentation}`;
    }),
    whole: { bold: fontWeight >= 700, underlined: textDecoration === 'UNDERLINE' },
  };
}
