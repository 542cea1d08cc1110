/** The fonts that come with the studio, by family and style. */
export const BUILT_IN_FONT_FILES: Readonly<Record<string, string>> = {
  'Inter|Regular': '/Inter-Regular.ttf',
  'Inter|Medium': '/Inter-Medium.ttf',
  'Inter|SemiBold': '/Inter-SemiBold.ttf',
  'Inter|Bold': '/Inter-Bold.ttf',
  'Inter|ExtraBold': '/Inter-ExtraBold.ttf',
  'Noto Naskh Arabic|Regular': '/NotoNaskhArabic-Regular.ttf',
  'Noto Color Emoji|Regular': '/NotoColorEmoji-Regular.ttf',
};
