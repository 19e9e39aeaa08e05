export { clack } from '@/core/audio/clack';
