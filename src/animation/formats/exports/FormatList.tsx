import type { Icon } from '@phosphor-icons/react';
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { BracketsCurlyIcon } from '@phosphor-icons/react/dist/csr/BracketsCurly';
import { FileIcon } from '@phosphor-icons/react/dist/csr/File';
import { FilmStripIcon } from '@phosphor-icons/react/dist/csr/FilmStrip';
import { GifIcon } from '@phosphor-icons/react/dist/csr/Gif';
import { ImageIcon } from '@phosphor-icons/react/dist/csr/Image';
import { MonitorPlayIcon } from '@phosphor-icons/react/dist/csr/MonitorPlay';
import { PaperPlaneTiltIcon } from '@phosphor-icons/react/dist/csr/PaperPlaneTilt';
import { translate } from '#app';
import { ListRow } from '#app/ui';
import { type ExportFormat, exportFormats } from './exportFormats';

interface FormatListProps {
  className: string | undefined;
  chosen: ExportFormat;
  disabled: boolean;
  onChoose(format: ExportFormat): void;
}

export function FormatList({ className, chosen, disabled, onChoose }: FormatListProps) {
  return (
    <div className={className}>
      {exportFormats.map(({ id, label, description }) => {
        const FormatIcon = icons[id];
        return (
          <ListRow
            key={id}
            icon={<FormatIcon />}
            note={translate(description)}
            aria-pressed={id === chosen}
            disabled={disabled}
            onClick={() => onChoose(id)}
            {...(id === chosen && { mark: 'chosen' })}
          >
            {translate(label)}
          </ListRow>
        );
      })}
    </div>
  );
}

const icons: Record<ExportFormat, Icon> = {
  tgs: PaperPlaneTiltIcon,
  mp4: FilmStripIcon,
  webm: MonitorPlayIcon,
  gif: GifIcon,
  lottie: BracketsCurlyIcon,
  svg: BezierCurveIcon,
  png: ImageIcon,
  project: FileIcon,
};
