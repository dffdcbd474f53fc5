#include <SDL.h>

// What a window alone costs: opened, painted once, closed.
int main(int, char**) {
  if (SDL_Init(SDL_INIT_VIDEO) != 0) return 1;
  SDL_Window* window = SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, 450, 975, 0);
  SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
  if (!renderer) return 1;
  SDL_RenderClear(renderer);
  SDL_RenderPresent(renderer);
  SDL_Quit();
  return 0;
}
