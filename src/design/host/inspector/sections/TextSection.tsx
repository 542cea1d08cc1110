/*
 * Edits the content, font, spacing and alignment of the selected texts, and warns about fonts or
 * characters that are not available. Values of letters are gathered from all styles within all the
 * texts, while the content and the alignment are read from the nodes themselves. Typing is
 * collected in a ref, one rewriting per text, and is written to the nodes when the field reports a
 * change. One key ties the typing to that write.
 */
import { TextAlignCenterIcon } from '@phosphor-icons/react/dist/csr/TextAlignCenter';
import { TextAlignJustifyIcon } from '@phosphor-icons/react/dist/csr/TextAlignJustify';
import { TextAlignLeftIcon } from '@phosphor-icons/react/dist/csr/TextAlignLeft';
import { TextAlignRightIcon } from '@phosphor-icons/react/dist/csr/TextAlignRight';
import { useRef } from 'react';
import type { NodeChanges } from '#design/scene';
import { fontManager, missingFonts } from '#design/text';
import { translate } from '#platform';
import { classNames } from '#platform/ui';
import { createRewriting } from '../createRewriting';
import { FontField } from '../fields/FontField';
import { IconChoice } from '../fields/IconChoice';
import { LongText } from '../fields/LongText';
import { PropertyCheck } from '../fields/PropertyCheck';
import { PropertyNumber } from '../fields/PropertyNumber';
import { partOf } from '../fields/ValueEdit';
import type { InspectedLayers } from '../InspectedLayers';
import styles from '../Inspector.module.css';
import { letterStyles, withLengthBySize, withoutOwnStyles } from '../letterStyles';
import { Section } from '../Section';
import { sharedValue } from '../sharedValue';
import { TextStyleFields } from './TextStyleFields';

/** What a text says, and its letters. */
export function TextSection({ layers }: { layers: InspectedLayers }) {
  const { act, editor, node, nodes, fields, shared, editEach } = layers;
  // One text can contribute several letter styles, so this list may be longer than the selection.
  const shown = nodes.flatMap((each) => letterStyles(editor, each));
  // A field has a common value just when all these styles agree, so two sizes within one text
  // count as a difference, as two texts of unlike size do.
  const style = <Field extends keyof (typeof shown)[number]>(field: Field) => sharedValue(shown, (each) => each[field]);
  // Letter changes pass through withoutOwnStyles for each text, where a plain fields.set would
  // write them to the node directly.
  const letters = editEach((each, changes: NodeChanges) => withoutOwnStyles(editor, each, changes));
  // The edited value is a function from font size to length, so letters of unlike size can get
  // unlike lengths. One that returns one and a half times the size gives 24 at size 16 and 36 at
  // size 24.
  const bySize = (field: 'letterSpacing' | 'lineHeight') =>
    editEach((each, lengthOf: (size: number) => number) => withLengthBySize(editor, each, field, lengthOf));
  /** What somebody makes of the texts in the field. */
  const rewritings = useRef<{ key: string; texts: ReadonlyMap<string, ReturnType<typeof createRewriting>> }>(undefined);
  // Texts may lack the same font; the set names it once in the warning.
  const missing = [...new Set(nodes.flatMap(missingFonts))];
  // While the host has no texts object the answer is undefined, which counts as nothing lacking,
  // and no warning shows.
  const lacksLetters = nodes.some((each) => editor.textEditing.host.texts?.lacksLetters(each));
  const access = fontManager.localAccessState();

  // Receives the whole text and the caret from the field. The result is kept in a ref, so
  // collecting it does not itself cause a render.
  function type(text: string, caret: number, key: string): void {
    // A new key starts a new set of rewritings from the nodes as they are at that moment. Calls
    // with the same key continue the existing set, so its starting texts are not replaced halfway
    // through.
    if (rewritings.current?.key !== key)
      rewritings.current = { key, texts: new Map(nodes.map((each) => [each.id, createRewriting(each)])) };
    // All selected texts get the same content and caret, and each rewriting applies them to its
    // own text.
    for (const rewriting of rewritings.current.texts.values()) rewriting.type(text, caret);
  }

  function rewrite(key: string): void {
    // The text edit of the editor is committed before the new content is written, so that the two
    // do not overlap. The method is passed on bare and must work without its object.
    act(editor.textEditing.commitTextEdit);
    const texts = rewritings.current?.texts;
    // The value is undefined because the changes come from the rewritings and not from an
    // argument. A text without a rewriting gets an empty change. The key goes along with the
    // write.
    editEach((each) => ({ ...texts?.get(each.id)?.written })).set(undefined, key);
  }

  // The content field is keyed by the first text, so React mounts a new one when another text
  // comes first and no half-typed input carries over. Clearing the line height stores null, for
  // which the placeholder stands. Both warnings can appear together; the general note about fonts
  // appears when neither does.
  return (
    <Section title={translate('Текст')}>
      <LongText
        key={node.id}
        label={translate('Содержимое текста')}
        value={shared(({ text }) => text)}
        maxLength={20_000}
        onType={type}
        onChange={rewrite}
        onTakeBack={fields.takeBack}
      />
      {/* Whole texts follow a style. */}
      <fieldset className={styles.group} disabled={editor.state.editingTextId !== null}>
        <TextStyleFields layers={layers} letters={letters} />
      </fieldset>
      <FontField
        label={translate('Шрифт')}
        value={style('fontFamily')}
        onChange={(fontFamily) => letters.set({ fontFamily })}
      />
      <div className={styles.pair}>
        <PropertyNumber
          label={translate('Размер шрифта')}
          caption={translate('Размер')}
          value={style('fontSize')}
          min={1}
          max={1000}
          edit={partOf(letters, (fontSize) => ({ fontSize }))}
        />
        <PropertyNumber
          label={translate('Font weight')}
          caption={translate('Вес')}
          value={style('fontWeight')}
          min={100}
          max={900}
          edit={partOf(letters, (fontWeight) => ({ fontWeight }))}
        />
        <PropertyNumber
          label={translate('Межбуквенный интервал')}
          caption={translate('Интервал')}
          value={style('letterSpacing')}
          min={-100}
          max={1000}
          edit={partOf(letters, (letterSpacing) => ({ letterSpacing }))}
          shareEdit={bySize('letterSpacing')}
        />
        <PropertyNumber
          label={translate('Высота строки')}
          caption={translate('Строка')}
          value={style('lineHeight')}
          placeholder={translate('Авто')}
          min={1}
          edit={partOf(letters, (lineHeight) => ({ lineHeight }))}
          shareEdit={bySize('lineHeight')}
          onClear={() => letters.set({ lineHeight: null })}
        />
      </div>
      <div className={styles.pair}>
        <IconChoice
          label={translate('Выравнивание текста')}
          options={textAligns.map(({ id, name, icon }) => ({ id, name: translate(name), icon }))}
          value={shared((each) => each.textAlignHorizontal)}
          onChange={(textAlignHorizontal) => fields.set({ textAlignHorizontal })}
        />
        <PropertyCheck value={style('italic')} onChange={(italic) => letters.set({ italic })}>
          {translate('Курсив')}
        </PropertyCheck>
      </div>
      {lacksLetters && <p className={classNames(styles.note, styles.warning)}>{translate(lackingLetters[access])}</p>}
      {missing.length > 0 && (
        <p className={classNames(styles.note, styles.warning)}>
          {translate('Этих шрифтов здесь нет, и новые буквы выглядят иначе: {fonts}.', { fonts: missing.join(', ') })}
        </p>
      )}
      {!lacksLetters && !missing.length && (
        <p className={styles.note}>{translate(access === 'unsupported' ? studioFontsOnly : fontSources)}</p>
      )}
    </Section>
  );
}

/**
 * The ids are the stored alignment values. The icons are created once, but the names are
 * translated at each render, when the language is known.
 */
const textAligns = [
  { id: 'LEFT', name: 'Слева', icon: <TextAlignLeftIcon /> },
  { id: 'CENTER', name: 'По центру', icon: <TextAlignCenterIcon /> },
  { id: 'RIGHT', name: 'Справа', icon: <TextAlignRightIcon /> },
  { id: 'JUSTIFIED', name: 'По ширине', icon: <TextAlignJustifyIcon /> },
] as const;

/**
 * Shared by the prompt and denied states, since the advice is the same for both.
 */
const allowDeviceFonts =
  'Некоторых знаков нет в шрифтах студии, и вместо них видны прямоугольники. Откройте список шрифтов и разрешите доступ к шрифтам устройства.';

/** By whether the browser lets the studio read the device's fonts, which only some can. */
const lackingLetters = {
  prompt: allowDeviceFonts,
  denied: allowDeviceFonts,
  granted:
    'Некоторых знаков нет ни в одном шрифте, и вместо них видны прямоугольники. Установите на устройство шрифт, в котором они есть.',
  unsupported:
    'Некоторых знаков нет в шрифтах студии, и вместо них видны прямоугольники. Шрифты устройства доступны в Chrome и Edge на компьютере.',
} as const;
/**
 * Shown when nothing is lacking and the browser can give access to device fonts, whether or not
 * that access has been granted.
 */
const fontSources = 'Шрифты загружаются только с устройства и из приложения. Недоступный шрифт может выглядеть иначе.';
/**
 * Takes the place of the note above when access is unsupported.
 */
const studioFontsOnly = 'В этом браузере есть только шрифты студии. Недоступный шрифт может выглядеть иначе.';
