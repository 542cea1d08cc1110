/*
 * Shows up to two cards of tools, one for bringing frames over from Figma and one for making an
 * add-on, and the guide that their buttons open. The parent's tab, search text and saved mark
 * decide which card appears; with neither, nothing is rendered. Two pieces of state live here: the
 * open guide and the running download. The download buttons come from one helper and share that
 * second state, so a running download holds back the others and the import until saveDownload has
 * settled and notify has told the outcome.
 */
import { BookmarkSimpleIcon } from '@phosphor-icons/react/dist/csr/BookmarkSimple';
import { BookOpenTextIcon } from '@phosphor-icons/react/dist/csr/BookOpenText';
import { DownloadSimpleIcon } from '@phosphor-icons/react/dist/csr/DownloadSimple';
import { FigmaLogoIcon } from '@phosphor-icons/react/dist/csr/FigmaLogo';
import { FileCodeIcon } from '@phosphor-icons/react/dist/csr/FileCode';
import { PackageIcon } from '@phosphor-icons/react/dist/csr/Package';
import { useState } from 'react';
import { textMatches } from '#basics';
import { PackageCard } from '#extensions/plugins/ui';
import { failureMessage, translate } from '#platform';
import { Button, IconButton } from '#platform/ui';
import { BridgeGuide } from './BridgeGuide';
import { type BridgeDownload, saveDownload } from './bridgeDownloads';
import type { BridgeGuideName } from './bridgeGuides';
import styles from './FigmaBridgeCard.module.css';

interface FigmaBridgeCardProps {
  /**
   * Only 'templates' and 'saved' have an effect here; with another value both cards stay hidden.
   */
  tab: string;
  searchQuery?: string;
  /**
   * Owned by the parent: the bookmark button only asks for a change and shows the new look once
   * this prop has changed.
   */
  figmaSaved: boolean;
  onToggleFigmaSaved(): void;
  onImportFigma(): void;
  notify(text: string): void;
}

/** The tools with which people bring their own things into the studio: a plugin for Figma, and what helps to make an add-on. */
export function FigmaBridgeCard({
  tab,
  searchQuery = '',
  figmaSaved,
  onToggleFigmaSaved,
  onImportFigma,
  notify,
}: FigmaBridgeCardProps) {
  // Null while no guide is open. One value for both guides means that opening one replaces the
  // other.
  const [guide, setGuide] = useState<BridgeGuideName | null>(null);
  // Holds the name and not just a flag, so that the button of this download can show as busy while
  // the others are merely disabled.
  const [loading, setLoading] = useState<BridgeDownload | null>(null);

  async function download(name: BridgeDownload): Promise<void> {
    if (loading) return;
    setLoading(name);
    // A failure is turned into text before notify gets it, so success and failure take the same
    // path and the next line frees the buttons after either.
    notify(await saveDownload(name).catch((failure) => failureMessage(failure, 'Не удалось скачать файл.')));
    setLoading(null);
  }

  const isFound = (words: string) => textMatches(words, searchQuery);
  // With the tab 'saved' and figmaSaved false this is false whatever was searched for; under
  // 'templates' the saved mark plays no part.
  const showsFigma =
    (tab === 'templates' || (tab === 'saved' && figmaSaved)) && isFound(`figma bridge ${translate('Импорт из Figma')}`);
  const showsAddon =
    tab === 'templates' && isFound(`plugin API ${translate('Гайд')} ${translate('Шаблон дополнения')}`);
  // Must stay below the useState calls, since React needs the same hooks in each render. An open
  // guide is kept in the state while nothing is shown, and is back when a card is.
  if (!showsFigma && !showsAddon) return null;

  // Takes the untranslated label and translates it here. 'bridge' is offered both on the card and
  // in the guide, and both buttons turn busy together because they compare the same name.
  const offer = (name: BridgeDownload, label: string) => (
    <Button
      icon={downloadIcons[name]}
      busy={loading === name}
      disabled={loading !== null}
      onClick={() => download(name)}
    >
      {translate(label)}
    </Button>
  );
  return (
    <section aria-label={translate('Инструменты Frestovane')} className={styles.tools}>
      {showsFigma && (
        <PackageCard
          icon={<FigmaLogoIcon />}
          name={translate('Figma → Frestovane')}
          maker={translate('Инструмент Frestovane')}
          description={translate(
            'Перенесите фрейм или UI Kit из Figma. Выберите компоненты, сохраните векторные слои и добавьте движение в Frestovane.',
          )}
        >
          <Button disabled={loading !== null} onClick={onImportFigma}>
            {translate('Импорт из Figma')}
          </Button>
          {offer('bridge', 'Скачать плагин Figma')}
          <IconButton
            label={translate(figmaSaved ? 'Убрать Figma из Saved' : 'Сохранить Figma в Saved')}
            active={figmaSaved}
            onClick={onToggleFigmaSaved}
          >
            <BookmarkSimpleIcon weight={figmaSaved ? 'fill' : 'regular'} />
          </IconButton>
          <Button kind="quiet" onClick={() => setGuide('figma')}>
            {translate('Как подключить Figma')}
          </Button>
        </PackageCard>
      )}
      {showsAddon && (
        <PackageCard
          icon={<PackageIcon />}
          name={translate('Создать дополнение')}
          maker={translate('Фигуры, эффекты и пресеты')}
          description={translate('Соберите свой набор из слоя или начните с готового файла-шаблона.')}
        >
          <Button
            aria-label={`${translate('Открыть гайд')}: ${translate('Создать дополнение')}`}
            onClick={() => setGuide('create')}
          >
            {translate('Открыть гайд')}
          </Button>
        </PackageCard>
      )}
      {guide && (
        <BridgeGuide name={guide} onClose={() => setGuide(null)}>
          {guide === 'create' ? (
            <>
              {offer('guide', 'Скачать подробный гайд')}
              {offer('starter', 'Скачать шаблон дополнения')}
            </>
          ) : (
            <>
              {offer('bridge', 'Скачать плагин Figma')}
              <Button
                kind="main"
                disabled={loading !== null}
                onClick={() => {
                  // Closes the guide in the same click, so that it isn't left open beside the
                  // import.
                  setGuide(null);
                  onImportFigma();
                }}
              >
                {translate('Импорт из Figma')}
              </Button>
            </>
          )}
        </BridgeGuide>
      )}
    </section>
  );
}

/**
 * Needs an entry for each BridgeDownload, as the helper looks icons up by that name.
 */
const downloadIcons = { bridge: <DownloadSimpleIcon />, guide: <BookOpenTextIcon />, starter: <FileCodeIcon /> };
