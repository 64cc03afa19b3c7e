// npm run phone -- --env test: the app's web build and its Android and iOS projects, made anew in phone/build/test/.
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, relative } from 'node:path';
import { parseArgs } from 'node:util';
import { ensurePackages, root, runOnNode } from '../tools/setup.mjs';
import { definitionOf, ensureWebBuild, environmentOf, pluginPackages, webFolderOf } from './web.mjs';

/**
 * Exit code 1 tells whoever started the run that it failed. The process ends here, so callers need
 * no return after it.
 */
function stop(reason) {
  console.error(reason);
  process.exit(1);
}

const { values: given } = parseArgs({
  options: { env: { type: 'string', default: 'development' }, into: { type: 'string' } },
});
// Looked at before anything is deleted, so that a mistyped --env leaves an earlier build as it
// was.
if (!existsSync(definitionOf(given.env))) stop(`phone/environments/ has no ${given.env}.json`);
/**
 * Unset and empty both mean no push project: the messaging plug-in then stays out, and finishIos
 * returns before its push parts.
 */
const pushKey = process.env.PUSH_API_KEY;
const environment = { ...environmentOf(given.env), pushKey };
const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
/**
 * With --into shop the projects land in .scratch/shop, whatever --env says; with neither option
 * they land in phone/build/development.
 */
const folder = join(root, given.into ? `.scratch/${given.into}` : `phone/build/${given.env}`);

/**
 * The work has already begun when its promise is handed in, so the order of the steps rests on
 * each call being awaited before the next.
 */
async function step(name, work) {
  const { ok, output } = await work;
  if (!ok) stop(`${output}\n${name}: failed`);
  console.log(`✓ ${name}`);
}

await ensurePackages();
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });

await step('the app', ensureWebBuild(given.env));
cpSync(join(root, webFolderOf(given.env)), join(folder, 'www'), { recursive: true });

const container = {
  appId: environment.appId,
  appName: environment.name,
  webDir: 'www',
  server: { errorPath: 'error.html' },
  // an older one lacks half of the page's styles
  android: { minWebViewVersion: 105 },
  includePlugins: pluginPackages(Boolean(pushKey)),
  plugins: {
    SplashScreen: { launchAutoHide: false, backgroundColor: '#5A2350' },
    // from Android 15 on it always lies over the page, as on an iPhone; before, beside it in the page's colour
    StatusBar: { overlaysWebView: false, backgroundColor: '#F6F3F5' },
    // as on Android: the open app shows what is new itself
    FirebaseMessaging: { presentationOptions: [] },
  },
};
// The settings and package.json have to lie here before Capacitor runs, since it works from this
// folder and looks for both there.
writeFileSync(join(folder, 'capacitor.config.json'), JSON.stringify(container, undefined, 2));
cpSync(join(root, 'package.json'), join(folder, 'package.json'));

const capacitor = (...args) =>
  runOnNode(22, [join(root, 'node_modules/@capacitor/cli/bin/capacitor'), ...args], {
    cwd: folder,
    env: { CAPACITOR_TELEMETRY: '0' },
  });
await step('the Android project', capacitor('add', 'android'));
/**
 * Kept apart from its step, because the output is searched further down for the skipped pod
 * install.
 */
const ios = await capacitor('add', 'ios', '--packagemanager', 'CocoaPods');
await step('the iOS project', ios);

/**
 * Loaded only now: icons.mjs imports sharp, which a fresh checkout may lack until ensurePackages
 * has run.
 */
const { finishAndroid } = await import('./android.mjs');
const { finishIos } = await import('./ios.mjs');
const { drawIcons } = await import('./icons.mjs');
finishAndroid(join(folder, 'android'), environment, version);
finishIos(join(folder, 'ios/App'), environment, version);
await drawIcons(folder);
console.log('✓ pins, permissions, pushes, icons');
if (!pushKey) console.log('- without the setting PUSH_API_KEY, pushes reach the app only while it is open');
if (ios.output.includes('Skipping pod install'))
  console.log('- on a Mac with CocoaPods, run `pod install` in ios/App first');
console.log(`\nOpen ${relative(root, folder)}/android in Android Studio, ios/App beside it in Xcode.`);
