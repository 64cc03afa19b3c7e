// npm run phone -- --env test: the app's web build and its Android and iOS projects, made anew in phone/build/test/.
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { ensurePackages, root, run, runTool } from '../tools/setup.mjs';

function stop(reason) {
  console.error(reason);
  process.exit(1);
}

const { values: given } = parseArgs({ options: { env: { type: 'string', default: 'development' } } });
const definition = join(root, `phone/environments/${given.env}.json`);
if (!existsSync(definition)) stop(`phone/environments/ has no ${given.env}.json`);
const environment = JSON.parse(readFileSync(definition, 'utf8'));
const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'));
const folder = join(root, 'phone/build', given.env);

async function step(name, work) {
  const { ok, output } = await work;
  if (!ok) stop(`${output}\n${name}: failed`);
  console.log(`✓ ${name}`);
}

await ensurePackages();
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder, { recursive: true });

await step(
  'the app',
  runTool('vite', ['build', '--outDir', join(folder, 'www'), '--logLevel', 'warn'], {
    env: {
      VITE_PHONE: '1',
      VITE_SERVER_ORIGIN: environment.server,
      VITE_PINNED: environment.pins.length ? '1' : '',
      VITE_REFUSES_ROOTED: environment.refusesRootedPhones ? '1' : '',
    },
  }),
);

const container = {
  appId: environment.appId,
  appName: environment.name,
  webDir: 'www',
  server: { errorPath: 'error.html' },
  // without it an iPhone sends no cookies to the server
  ios: { limitsNavigationsToAppBoundDomains: true },
  plugins: { SplashScreen: { launchAutoHide: false, backgroundColor: '#5A2350' } },
};
writeFileSync(join(folder, 'capacitor.config.json'), JSON.stringify(container, undefined, 2));
cpSync(join(root, 'package.json'), join(folder, 'package.json')); // names the plug-ins

const capacitor = (...args) =>
  run(process.execPath, [join(root, 'node_modules/@capacitor/cli/bin/capacitor'), ...args], {
    cwd: folder,
    env: { CAPACITOR_TELEMETRY: '0' },
  });
await step('the Android project', capacitor('add', 'android'));
// the last thing that it does needs CocoaPods, which a Mac has
const ios = await capacitor('add', 'ios');
const isComplete = ios.ok || /pod install - failed/.test(ios.output);
await step('the iOS project', { ...ios, ok: isComplete });

const { finishAndroid } = await import('./android.mjs');
const { finishIos } = await import('./ios.mjs');
const { drawIcons } = await import('./icons.mjs');
finishAndroid(join(folder, 'android'), environment, version);
finishIos(join(folder, 'ios/App'), environment, version);
await drawIcons(folder);
console.log('✓ pins, permissions, pushes, icons');
if (!process.env.PUSH_API_KEY) console.log('- pushes to Android need the setting PUSH_API_KEY');
if (!ios.ok) console.log('- on a Mac, run `pod install` in ios/App first');
console.log(
  `\nOpen phone/build/${given.env}/android in Android Studio, phone/build/${given.env}/ios/App in Xcode.`,
);
