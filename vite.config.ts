import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  base: './',
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  oxc: { jsx: { runtime: 'automatic', development: false, importSource: '@/engine' } },
  test: { include: ['tests/**/*.test.{ts,tsx}'] },
});
