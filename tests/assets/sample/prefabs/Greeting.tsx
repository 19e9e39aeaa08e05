export default <node name="Greeting" />;
