import { translate } from '#platform';
import { ListRow } from '#platform/ui';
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
      {formats.map((format) => {
        const { label, description, icon: FormatIcon } = exportFormats[format];
        return (
          <ListRow
            key={format}
            icon={<FormatIcon />}
            note={translate(description)}
            aria-pressed={format === chosen}
            disabled={disabled}
            onClick={() => onChoose(format)}
            {...(format === chosen && { mark: 'chosen' })}
          >
            {translate(label)}
          </ListRow>
        );
      })}
    </div>
  );
}

const formats = Object.keys(exportFormats) as ExportFormat[]; // The compiler takes an object's names for any text.
