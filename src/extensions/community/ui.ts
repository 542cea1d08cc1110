import './texts';

export { AuthorLine } from './creators/AuthorLine';
export { CreatorProfileEditor } from './creators/CreatorProfileEditor';
export { CreatorProfileSheet } from './creators/CreatorProfileSheet';
export { CreatorTelegramLink } from './creators/CreatorTelegramLink';
export { FeedScreen } from './feed/FeedScreen';
export { CommunityRulesConsent } from './rules/CommunityRulesConsent';
export { DeleteAccountDialog } from './rules/DeleteAccountDialog';
export { ReportDialog } from './rules/ReportDialog';
export { TemplatePicker } from './templates/TemplatePicker';
export { type TemplateDraft, TemplatePublishForm } from './templates/TemplatePublishForm';
