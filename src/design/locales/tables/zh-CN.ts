/*
 * The Chinese texts of the canvas, loaded on demand as a whole table or its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * No space parts `{tool}` from its noun.
 */
export default {
  editor: {
    toolOptions: '{tool}选项',
    removeGradientStop: '删除渐变色标',
    cornerRadius: '圆角',
    pointCount: '数量',
    starRatio: '比例',
    showUI: '显示界面（{shortcut}）',
    previewing: '预览中',
    resetPreview: '重置',
    leavePreview: '退出预览 ({shortcut})',
    startPreview: '预览 ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;
