import { defineComponent } from 'vue';
import { boolean, longInteger } from '#app/platform';
import { event, inputs, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';

export const WB_CheckBox = defineComponent({
  name: 'WB_CheckBox',
  props: {
    ...inputs({ IsSelected: boolean, RowIdentifier: longInteger }),
    CheckboxChanged: event<[IsSelected: boolean, RowIdentifier: number]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props);
    function OnClick_Checkbox() {
      own.IsSelected = !own.IsSelected;
      return raise(props.CheckboxChanged, own.IsSelected, own.RowIdentifier);
    }
    return () => (
      <span class="checkbox">
        <input type="checkbox" checked={own.IsSelected} onChange={OnClick_Checkbox} />
        <Icon name="check" size={20} />
      </span>
    );
  },
});
