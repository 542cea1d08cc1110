/*
 * The Japanese texts of the canvas, loaded on demand as a whole table or its `editor` part.
 */
import type { TranslationTable } from '../TranslationTable';

/**
 * `{tool}` may come first: its place is free.
 */
export default {
  editor: {
    toolOptions: '{tool}のオプション',
    removeGradientStop: 'グラデーション停止点を削除',
    cornerRadius: '角丸',
    pointCount: '数',
    starRatio: '比率',
    showUI: 'UIを表示 ({shortcut})',
    previewing: 'プレビュー中',
    resetPreview: 'リセット',
    leavePreview: 'プレビューを終了 ({shortcut})',
    startPreview: 'プレビュー ({shortcut})',
  },
} satisfies Pick<TranslationTable, 'editor'>;
