export { WB_Content_Wrapper } from '#app/libraries/DOvuri_Pat/WB_Content_Wrapper';
