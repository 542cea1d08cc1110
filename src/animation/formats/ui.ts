import './texts';

export { ExportDialog } from './dialog/ExportDialog';
