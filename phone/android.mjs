// What the Android project needs beyond its template.
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { edit } from './files.mjs';

/** The phone refuses a server whose key is not one of the pins, and any connection that is not encrypted. */
function networkSecurity({ server, pins }) {
  const { protocol, hostname } = new URL(server);
  const pinSet = pins.length
    ? `<pin-set>${pins.map((pin) => `<pin digest="SHA-256">${pin}</pin>`).join('')}</pin-set>`
    : '';
  return `<?xml version="1.0" encoding="utf-8"?>
<network-security-config>
  <base-config cleartextTrafficPermitted="false" />
  <domain-config cleartextTrafficPermitted="${protocol === 'http:'}">
    <domain includeSubdomains="false">${hostname}</domain>
    ${pinSet}
  </domain-config>
</network-security-config>
`;
}

/** The push service's own description of the app; its key comes from the surroundings. */
const pushService = ({ appId, push, pushKey }) => ({
  project_info: { project_number: push.projectNumber, project_id: push.projectId },
  client: [
    {
      client_info: {
        mobilesdk_app_id: push.androidAppId,
        android_client_info: { package_name: appId },
      },
      api_key: [{ current_key: pushKey }],
    },
  ],
  configuration_version: '1',
});

/** The browser comes back to the app by its own scheme: after the sign-in, and from a download page. */
const ownLinks = ({ appId }) => `            <intent-filter>
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="${appId}" />
            </intent-filter>
`;

/** Android tells an app only of the other apps that it names. */
const queries = ({ otherApps }) => `    <queries>
${otherApps.map(otherApp).join('')}    </queries>
`;
const otherApp = ({ scheme, androidPackage }) => `        <package android:name="${androidPackage}" />
        <intent>
            <action android:name="android.intent.action.VIEW" />
            <data android:scheme="${scheme}" />
        </intent>
`;

const permissions = ['RECORD_AUDIO', 'MODIFY_AUDIO_SETTINGS'];

export function finishAndroid(folder, environment, version) {
  const app = join(folder, 'app');
  const values = join(app, 'src/main/res');
  mkdirSync(join(values, 'xml'), { recursive: true });
  writeFileSync(join(values, 'xml/network_security_config.xml'), networkSecurity(environment));
  edit(join(app, 'src/main/AndroidManifest.xml'), [
    [
      'android:allowBackup="true"',
      'android:allowBackup="false"\n        android:networkSecurityConfig="@xml/network_security_config"',
    ],
    ['        </activity>', `${ownLinks(environment)}        </activity>`],
    ['android:launchMode=', 'android:windowSoftInputMode="adjustResize"\n            android:launchMode='],
    ['</manifest>', `${queries(environment)}</manifest>`],
    [
      '</manifest>',
      `${permissions.map((name) => `    <uses-permission android:name="android.permission.${name}" />\n`).join('')}</manifest>`,
    ],
  ]);
  // Android 15 would lay the page under the status bar and the keyboard, and not tell it
  const besideBars = '<item name="android:windowOptOutEdgeToEdgeEnforcement">true</item>';
  edit(join(values, 'values/styles.xml'), [['    </style>', `        ${besideBars}\n    </style>`]]);
  const [major, minor, patch] = version.split('.').map(Number);
  edit(join(app, 'build.gradle'), [
    ['versionCode 1', `versionCode ${major * 10_000 + minor * 100 + patch}`],
    ['versionName "1.0"', `versionName "${version}"`],
  ]);
  if (environment.pushKey)
    writeFileSync(join(app, 'google-services.json'), JSON.stringify(pushService(environment)));
}
