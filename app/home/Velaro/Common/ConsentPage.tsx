/*
 * Shows the policies and the consent statements, and lets the user continue once all boxes are
 * ticked and the network is there. The statements come from the local settings and become a
 * reactive list of check box records after the fetch. Each tick updates its record and recomputes
 * one flag, which together with the network state enables the button. Pressing it records the
 * acceptance and then opens the app.
 */
import { defineComponent, reactive, ref } from 'vue';
import { mustBeAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { CheckboxStrRec } from '#app/libraries/DOvuri_Lib/records';
import { LocalGeneralSetting } from '#app/libraries/DOvuri_Lib/tables';
import { WB_CheckBox } from '#app/libraries/DOvuri_Pat/WB_CheckBox';
import { Button } from '#app/look/Button';
import { useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { WB_DocumentsAndPolicies } from '#app/settings/Velaro_UserManagement_MCW/WB_DocumentsAndPolicies';
import { Wrapper_AcceptTermsAndConditions } from '#app/users/Velaro_UserManagement_MCS/currentUser';
import { firstOnboardingStep, welcomeStep } from '../../Velaro_Onboarding_MCW/steps';
import { WB_OnboardingStep } from '../../Velaro_Onboarding_MCW/WB_OnboardingStep';
import { Entry_Open } from '../entry/entry';
import { Header_VSM } from './headers';
import { Layout } from './Layout';

/**
 * The query sorts by Code, so the statement ending in 1 comes above the one ending in 2.
 */
const statements = ['CONSENTSTATEMENT1', 'CONSENTSTATEMENT2'];

/** The user accepts the conditions before working with the app. */
export const ConsentPage = defineComponent({
  name: 'ConsentPage',
  setup(props) {
    useBlock(props);
    // A first reading at setup; after that Layout reports each change through
    // NetworkStatusChanged.
    const IsNetworkOnline = ref(isOnline());
    // Reactive down to the records, so that writing BooleanValue on one box redraws that box.
    const CheckBoxStrList = reactive<CheckboxStrRec[]>([]);
    const AllCheckboxesChecked = ref(false);
    const GetOnboardingStep = useSource(welcomeStep(), firstOnboardingStep);
    const GetLocalGeneralSettings = useSource(
      [],
      () => LocalGeneralSetting.rows((q) => q.where('Code', 'in', statements).orderBy('Code')),
      { after: OnAfterFetch_GetLocalGeneralSettings },
    );

    function OnAfterFetch_GetLocalGeneralSettings() {
      for (const { TextValue } of GetLocalGeneralSettings.data.slice(0, 2)) {
        CheckBoxStrList.push(CheckboxStrRec({ Label: TextValue }));
      }
      // Computes the flag for the boxes just added. Without it the flag would keep its initial
      // false until the first tick, also when there is nothing to tick.
      OnChange_Checkbox();
    }
    function OnChange_Checkbox() {
      // One ticked box out of two gives false. For an empty list every() gives true, and then the
      // button depends on the network alone.
      AllCheckboxesChecked.value = CheckBoxStrList.every(({ BooleanValue }) => BooleanValue);
    }
    async function OnClick_Advance() {
      // The acceptance comes before the entry and is awaited. If the call or mustBeAccepted
      // throws, Entry_Open is not reached and the user stays on this page.
      mustBeAccepted(await Wrapper_AcceptTermsAndConditions(), 'Velaro.ConsentException');
      await Entry_Open();
    }

    return () => (
      <Layout
        NetworkStatusChanged={(online) => {
          IsNetworkOnline.value = online;
        }}
      >
        {{
          content: () => (
            <div class="entry">
              <Header_VSM />
              <div class="entry-step">
                <WB_OnboardingStep OnboardingStep={GetOnboardingStep.data} />
              </div>
              <div class="entry-sheet">
                <div class="section-content">
                  <WB_DocumentsAndPolicies />
                </div>
                {CheckBoxStrList.map((box, i) => (
                  // biome-ignore lint/a11y/noLabelWithoutControl: the check box holds it
                  <label class="checkbox-line" key={i}>
                    <WB_CheckBox
                      IsSelected={box.BooleanValue}
                      CheckboxChanged={(value) => {
                        box.BooleanValue = value;
                        // Must follow the assignment above, because it reads the boxes back from
                        // the list.
                        OnChange_Checkbox();
                      }}
                    />
                    {box.Label}
                  </label>
                ))}
                <Button
                  disabled={!IsNetworkOnline.value || !AllCheckboxesChecked.value}
                  onClick={OnClick_Advance}
                >
                  {() => 'Start'}
                </Button>
              </div>
            </div>
          ),
        }}
      </Layout>
    );
  },
});
