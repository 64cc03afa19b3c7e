// the build without subtitles and second sound tracks, which our streams lack
declare module 'hls.js/light' {
  export { default } from 'hls.js';
}
