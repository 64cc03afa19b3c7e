// For npm test: makes the projects with and without a push project, and looks at what no compiler would miss.
import assert from 'node:assert/strict';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root, run } from '../tools/setup.mjs';

const manifest = 'android/app/src/main/AndroidManifest.xml';
const info = 'ios/App/App/Info.plist';
const always = [
  [manifest, '<data android:scheme="nl.vora.velaro.development" />'],
  [manifest, '<package android:name="nl.vora.werk" />'],
  [info, '<key>LSApplicationQueriesSchemes</key><array><string>vorawerk</string>'],
  ['android/app/src/main/assets/capacitor.plugins.json', 'SecureStorage'],
  ['android/app/src/main/assets/public/index.html', 'id="splash"'],
  ['ios/App/Podfile', 'CapacitorCamera'],
];
/** One of these without the others ends the app at its start. */
const forPushes = [
  ['android/app/src/main/assets/capacitor.plugins.json', 'FirebaseMessagingPlugin'],
  ['android/app/google-services.json', '"current_key":"key"'],
  ['ios/App/Podfile', 'CapacitorFirebaseMessaging'],
  ['ios/App/App/AppDelegate.swift', 'options.apiKey = "key"'],
  ['ios/App/App/AppDelegate.swift', 'didReceiveRemoteNotification'],
];

for (const PUSH_API_KEY of ['', 'key']) {
  const into = `projects-${process.pid}`;
  const folder = join(root, '.scratch', into);
  const holds = (file, text) =>
    existsSync(join(folder, file)) && readFileSync(join(folder, file), 'utf8').includes(text);
  try {
    const made = await run(process.execPath, ['phone/build.mjs', '--into', into], { env: { PUSH_API_KEY } });
    assert(made.ok, made.output);
    for (const [file, text] of always) assert(holds(file, text), `${file} lacks ${text}`);
    for (const [file, text] of forPushes)
      assert.equal(
        holds(file, text),
        Boolean(PUSH_API_KEY),
        `${text} in ${file}, with key "${PUSH_API_KEY}"`,
      );
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
