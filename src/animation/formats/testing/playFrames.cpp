// Draws frames of a Lottie file with the player that Telegram's apps build on: playFrames FILE FRAME... > pixels
// Each frame is width × height × 4 bytes, blue first, each colour multiplied by its opacity.
#include <rlottie.h>

#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <vector>

int main(int count, char** words) {
  auto animation = count > 1 ? rlottie::Animation::loadFromFile(words[1]) : nullptr;
  if (!animation) {
    std::fputs("The player can't read the file.\n", stderr);
    return 1;
  }
  size_t width = 0;
  size_t height = 0;
  animation->size(width, height);
  std::fprintf(stderr, "%zu\n", animation->totalFrame());
  for (int index = 2; index < count; index++) {
    std::vector<uint32_t> pixels(width * height);
    animation->renderSync(std::atoi(words[index]), rlottie::Surface(pixels.data(), width, height, width * 4));
    std::fwrite(pixels.data(), 4, pixels.size(), stdout);
  }
}
