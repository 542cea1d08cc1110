import { type FileKind, fileKindByName, fileKinds } from './fileKinds';

/** What a file holds. Its first bytes say so, because names lie; only where they say nothing does its name count. */
export async function recognizeFile(file: File): Promise<FileKind | undefined> {
  if (!file.size) throw new Error('Файл пустой. Скачайте его ещё раз или выберите другой.');
  const opening = String.fromCharCode(...new Uint8Array(await file.slice(0, 1024).arrayBuffer()));
  const foreign = foreignFiles.find((row) => row.opening.test(opening));
  if (foreign) throw new Error(foreign.advice);
  return fileKinds.find((row) => row.opening.test(opening))?.kind ?? fileKindByName(file);
}

/** What people often try, and how it can come in after all. */
const foreignFiles: readonly { opening: RegExp; advice: string }[] = [
  {
    opening: /^.{4}ftyp(hei|hev|mif1|msf1|avi[fs])/s,
    advice: 'Фото HEIC и AVIF здесь не открываются. Сохраните его как JPEG.',
  },
  {
    // biome-ignore lint/suspicious/noControlCharactersInRegex: the version with which TrueType begins
    opening: /^(\0\x01\0\0\0|OTTO|ttcf|wOF[F2])/,
    // Only some browsers let the studio read the device's fonts.
    get advice() {
      return typeof window !== 'undefined' && !('queryLocalFonts' in window)
        ? 'Это шрифт. Установите его на компьютер и откройте студию в Chrome или Edge: в этом браузере есть только её шрифты.'
        : 'Это шрифт. Установите его на устройство и откройте студию заново.';
    },
  },
  {
    opening: /^(ID3|\xff[\xe3\xf1-\xfb]|fLaC|OggS(?!.*theora)|RIFF.{4}WAVE|.{4}ftypM4A)/s,
    advice: 'Звук добавить нельзя: фильмы здесь без звука.',
  },
  { opening: /^GIF8/, advice: 'GIF здесь не открывается. Сохраните его как MP4 и добавьте в анимацию.' },
  {
    opening: /^PK.{28}manifest\.json/s,
    advice: 'dotLottie здесь не открывается. Скачайте анимацию как Lottie JSON.',
  },
];
