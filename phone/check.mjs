// For npm test: makes the projects with and without a push project, and looks at what no compiler would miss.
import assert from 'node:assert/strict';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import sharp from 'sharp';
import { root, run } from '../tools/setup.mjs';

const android = 'android/app/src/main';
const manifest = `${android}/AndroidManifest.xml`;
const ios = 'ios/App/App';
const info = `${ios}/Info.plist`;
const xcode = 'ios/App/App.xcodeproj/project.pbxproj';
const [, pushChannel] = /pushChannel = '(\w+)'/.exec(
  readFileSync(join(root, 'app/platform/calls/pushMessage.ts'), 'utf8'),
);

const always = [
  // the stores take nothing older: Google's lowest level since August 2026, and Apple's Xcode ends an app without scenes
  ['android/variables.gradle', 'targetSdkVersion = 36'],
  [info, '<string>$(PRODUCT_MODULE_NAME).SceneDelegate</string>'],
  [xcode, 'SceneDelegate.swift in Sources */,'],
  [manifest, '<data android:scheme="nl.vora.velaro.development" />'],
  [manifest, '<package android:name="nl.vora.werk" />'],
  [`${android}/java/nl/vora/velaro/development/MainActivity.java`, 'settings.setTextZoom(100);'],
  [manifest, `default_notification_channel_id" android:value="${pushChannel}"`],
  [`${android}/res/drawable/ic_notification.xml`, '<path android:fillColor="#FFFFFF"'],
  [`${android}/res/xml/data_extraction_rules.xml`, '<device-transfer><exclude domain="root"'],
  [info, '<key>LSApplicationQueriesSchemes</key><array><string>vorawerk</string>'],
  [xcode, 'PrivacyInfo.xcprivacy in Resources */,'],
  [`${ios}/PrivacyInfo.xcprivacy`, 'NSPrivacyAccessedAPICategoryFileTimestamp'],
  [xcode, 'IPHONEOS_DEPLOYMENT_TARGET = 16.4;'],
  [`${ios}/capacitor.config.json`, '"overlaysWebView": true'],
  [`${android}/assets/capacitor.plugins.json`, 'SecureStorage'],
  [`${android}/assets/public/index.html`, 'id="splash"'],
  ['ios/App/Podfile', 'CapacitorCamera'],
  // one from the page, one from a worker, one from a style sheet, one from the container
  ...['vant', '@evolu/sqlite-wasm', '@fontsource-variable/figtree', '@capacitor/ios'].map((name) => [
    `${android}/assets/public/licences.txt`,
    `${name} `,
  ]),
];
/** One of these without the others ends the app at its start, or has the store refuse it. */
const forPushes = [
  [`${android}/assets/capacitor.plugins.json`, 'FirebaseMessagingPlugin'],
  ['android/app/google-services.json', '"current_key":"key"'],
  ['ios/App/Podfile', 'CapacitorFirebaseMessaging'],
  [`${ios}/AppDelegate.swift`, 'options.apiKey = "key"'],
  [`${ios}/AppDelegate.swift`, 'didReceiveRemoteNotification'],
  [`${ios}/App.entitlements`, 'aps-environment'],
  [xcode, 'CODE_SIGN_ENTITLEMENTS'],
  [info, 'remote-notification'],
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
    const icon = join(folder, ios, 'Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png');
    assert(!(await sharp(icon).metadata()).hasAlpha, 'the icon for iPhones can be seen through');
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
